#pragma once

#include <chrono>
#include <string>

namespace backend {

/// An adventure: an escape room of several rooms.
struct EscapeRoomInfo {
    static constexpr char kTypeName[] = "backend::EscapeRoomInfo";

    std::string RoomUID, room_title, room_path;
    std::string release_date;              // as the server writes it
    std::chrono::sys_seconds StartDate{};  // the same; the beginning of 1970 when that can't be read
    int room_star_3 = 0, room_star_2 = 0;  // whoever needs fewer seconds gets three stars, or two

    // Filled by the choice of adventures and by the run itself.
    int AdventureNumber = 0;
    int minStars = 0;  // needed to enter
    int badgeID = 0;
    int finishTime = 0;  // seconds of the last run
    int starsGotten = 0;
    bool receivedBadge = false;

    /// The server knows some adventures by a number, too; -1 for all others.
    static int GetIndex(const std::string& id);
};

}  // namespace backend
