#pragma once

namespace engine {
class Scene;
}

namespace reminders {

/// Plans the reminder that is there for trying, and cancels it: ./run --scene NotificationTester
void BuildNotificationTester(engine::Scene& scene);

}  // namespace reminders
