#include <gtest/gtest.h>

#include "engine/show/Picture.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/tests/PlayedApp.h"
#include "shell/video/BaseVideoPlayer.h"
#include "shell/video/IntroVideoPlayer.h"

namespace shell {
namespace {

class IntroVideoTest : public testing::Test {
protected:
    IntroVideoTest() {
        played.app.world.Build("Intro", BuildIntroVideo);
        intro = played.app.world.Find<IntroVideoPlayer>();
        intro->OnIntroSequenceComplete.Add([this] { ++completed; });
    }
    LocalVideo& Film() { return *played.app.world.Find<LocalVideo>(true); }
    bool IsSounding() const {
        return std::ranges::any_of(played.app.sound.Mixed(), [](auto frame) { return std::abs(frame.left) > 0.001f; });
    }

    foundation::PlayedApp played{{.width = 480, .height = 270}};
    IntroVideoPlayer* intro = nullptr;
    int completed = 0;
};

TEST_F(IntroVideoTest, EachChildSeesAndHearsItOnce) {
    intro->Initialize("mia");
    played.Wait(3);
    EXPECT_TRUE(IsSounding());
    const engine::Picture& screen = *Film().player->GetObject().Get<engine::Picture>();
    const auto before = screen.GetSprite().texture->Stamp();
    played.Wait(1);
    EXPECT_NE(screen.GetSprite().texture->Stamp(), before) << "it moves";
    EXPECT_FALSE(played.screen.Sees("Continue"));
    EXPECT_TRUE(played.WaitFor("Continue", 9));
    played.Tap("Continue");
    played.Wait(1);
    EXPECT_EQ(completed, 1);

    intro->Initialize("mia");
    EXPECT_EQ(completed, 2) << "at once";
    intro->Initialize("dan");
    EXPECT_EQ(completed, 2);
}

TEST_F(IntroVideoTest, CanBeSkipped) {
    intro->Initialize("mia");
    played.Wait(1);
    EXPECT_FALSE(played.screen.Sees("Skip"));
    played.Tap("Everything");
    played.Tap("Skip");
    played.Tap("Continue");
    played.Wait(1);
    EXPECT_EQ(completed, 1);
    EXPECT_FALSE(IsSounding());
}

TEST_F(IntroVideoTest, AFilmThatIsMissingCountsAsSeen) {
    Film().clip = "nowhere";
    std::string error;
    Film().OnVideoError.Add([&](const std::string& why) { error = why; });
    intro->Initialize("mia");
    played.Tap("Continue");
    played.Wait(1);
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(error, "The film can't be shown: it is missing or broken.");
}

}  // namespace
}  // namespace shell
