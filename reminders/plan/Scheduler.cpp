#include "reminders/plan/Scheduler.h"

namespace reminders {

Scheduler::Time Scheduler::Place(const Notification& notification, int delay) {
    using std::chrono::floor, std::chrono::minutes;
    constexpr int kShortest = 2;  // when there is no delay
    const Time time = floor<minutes>(engine::WallClock::Now()) + minutes(delay > 0 ? delay : kShortest);
    const auto slot = slots_.try_emplace({delay, time, notification.Group}, notification.Name).first;
    return slot->second == notification.Name ? time : Place(notification, delay + 1);
}

}  // namespace reminders
