#include "shell/main/AppManager.h"

#include <gtest/gtest.h>

#include "foundation/tests/PlayedApp.h"
#include "shell/Scenes.h"

namespace shell {
namespace {

TEST(AppManager, GetsReady) {
    foundation::PlayedApp played;
    AddScenes(played.app.world);
    AddMainScene(played.app.world);
    played.app.world.Load("MainScene");
    EXPECT_TRUE(played.WaitUntil([&] {
        const auto* manager = played.app.world.Find<AppManager>();
        return manager && manager->GameInited() == 1;
    }));
}

}  // namespace
}  // namespace shell
