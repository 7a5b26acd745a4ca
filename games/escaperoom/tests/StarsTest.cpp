#include <gtest/gtest.h>

#include "games/escaperoom/play/EscapeRoomManager.h"

namespace EscapeRoom {
namespace {

TEST(EscapeRoomManager, FasterBringsMoreStars) {
    const backend::EscapeRoomInfo adventure{.room_star_3 = 480, .room_star_2 = 840};
    for (const auto& [seconds, stars] : {std::pair{479, 3}, {480, 2}, {839, 2}, {840, 1}})
        EXPECT_EQ(EscapeRoomManager::StarsFor(seconds, adventure), stars) << seconds;
}

}  // namespace
}  // namespace EscapeRoom
