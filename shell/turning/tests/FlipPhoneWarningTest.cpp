#include "shell/turning/FlipPhoneWarning.h"

#include <gtest/gtest.h>

#include "foundation/events/AppEventSystem.h"
#include "foundation/tests/PlayedApp.h"

namespace shell {
namespace {

using engine::Orientation;

TEST(FlipPhoneWarningTest, AsksForAHandOnlyWhereTheScreenCannotTurn) {
    foundation::PlayedApp played({.width = 540, .height = 960});
    engine::Ref<FlipPhoneWarning> warning;
    played.app.world.Build("Turning", [&](engine::Scene& scene) { warning = AddFlipPhoneWarning(scene); });
    int turned = 0;
    const auto ask = [&](Orientation orientation) {
        foundation::AppEventSystem::Invoke(foundation::EventID::LobbyFlow::OrientationChange,
                                           TurnRequest{orientation, [&turned] { ++turned; }});
        played.Wait(0.1);
    };
    ask(Orientation::Landscape);
    EXPECT_EQ(turned, 1) << "a window turns by itself";
    EXPECT_FALSE(played.screen.Sees("Phone"));

    warning->needsTurning = [&](Orientation orientation) { return orientation != played.app.GetOrientation(); };
    ask(Orientation::Landscape);
    EXPECT_TRUE(played.screen.Sees("Phone"));
    EXPECT_EQ(turned, 1);
    played.Wait(warning->panelActiveTime + 0.1);
    EXPECT_FALSE(played.screen.Sees("Phone"));
    EXPECT_EQ(turned, 2);
    EXPECT_EQ(played.app.GetOrientation(), Orientation::Landscape);
}

}  // namespace
}  // namespace shell
