#include "reminders/Scenes.h"

#include "engine/core/World.h"
#include "reminders/places/Places.h"
#include "reminders/scenes/NotificationTester.h"
#include "shell/screens/MainSceneParts.h"

namespace reminders {

void AddScenes(engine::World& world) {
    world.System<shell::MainSceneParts>().Add({.build = BuildAutologin});
    world.AddRecipe("NotificationTester", {.build = BuildNotificationTester, .pictures = {"reminders"}});
}

}  // namespace reminders
