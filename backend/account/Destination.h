#pragma once

namespace backend {

/// A place that a notification can lead to. The numbers are known to others.
enum class Destination {
    None,
    MainLobby,
    RobotRoom,
    AdventureRoom,
    Playground,
    ClassroomCoding,
    ClassroomEnglish,
    ClassroomScience,
    ClassroomSpace,
    ClassroomMath,
};

}  // namespace backend
