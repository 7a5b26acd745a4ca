#include "shell/startup/TestingUserEnable.h"

#include <gtest/gtest.h>

#include "backend/requests/NetworkCommunicator.h"
#include "engine/show/Label.h"
#include "foundation/tests/PlayedApp.h"
#include "ui/Page.h"

namespace shell {
namespace {

TEST(TestingUserEnable, CountsTheLastTapsDown) {
    foundation::PlayedApp played;
    auto& communicator = played.app.world.Persistent().Add("Networking").Add<backend::NetworkCommunicator>();
    played.app.world.Build("Entry", [](engine::Scene& scene) { AddTesterSwitch(ui::Page(scene, "Entry")); });
    const engine::Label& text = *played.app.world.Find<TestingUserEnable>()->text;
    const std::map<int, std::string> shown{{4, ""}, {5, "10"}, {14, "1"}, {15, "Test"}, {16, "Test"}};
    for (int tap = 1; tap <= 16; ++tap) {
        EXPECT_EQ(communicator.testerMode, tap > 15) << tap;
        played.Tap("TesterSwitch");
        if (shown.contains(tap)) EXPECT_EQ(text.Text(), shown.at(tap));
    }
}

}  // namespace
}  // namespace shell
