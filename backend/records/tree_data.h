#pragma once

#include <string>
#include <vector>

#include "backend/records/EscapeRoomInfo.h"
#include "backend/records/SubjectInfo.h"

namespace backend {

/// The curriculum. The app keeps one and never changes it; each child gets a copy, which then also holds the progress.
struct tree_data {
    static constexpr char kTypeName[] = "backend::tree_data";

    std::string crc_id, language;
    std::vector<SubjectInfo> subjects;
    std::vector<EscapeRoomInfo> escape_rooms;
};

}  // namespace backend
