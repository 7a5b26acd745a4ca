#include <gtest/gtest.h>

#include "backend/requests/RequestCaller.h"
#include "engine/show/Picture.h"
#include "engine/video/VideoPlayer.h"
#include "engine/widgets/Button.h"
#include "foundation/helpers/AppVersion.h"
#include "foundation/tests/PlayedApp.h"
#include "shell/video/BaseVideoPlayer.h"
#include "shell/video/IntroVideoPlayer.h"
#include "ui/Page.h"

namespace shell {
namespace {

class IntroVideoTest : public testing::Test {
protected:
    IntroVideoTest() {
        played.app.sound.Listen();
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
    EXPECT_FALSE(played.screen.Sees("AfterFilm"));
    EXPECT_TRUE(played.WaitFor("AfterFilm", 9));
    played.Tap("AfterFilm");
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
    EXPECT_FALSE(played.screen.Sees("SkipFilm"));
    played.Tap("FilmScreen");
    played.Tap("SkipFilm");
    played.Tap("AfterFilm");
    played.Wait(1);
    EXPECT_EQ(completed, 1);
    EXPECT_FALSE(IsSounding());
}

TEST_F(IntroVideoTest, ADoubleTapThatEndsItReachesNothingBehindIt) {
    int taps = 0;
    engine::Object& behind = ui::Page(played.app.world.ActiveScene(), "Behind");
    behind.Add<engine::Picture>();
    behind.Add<engine::Button>().onClick.Bind([&taps] { ++taps; });
    intro->Initialize("mia");
    played.Wait(1);
    Film().player->SkipToEnd();
    played.Wait(1);
    const engine::Vec2 place = played.screen.Pressable("AfterFilm");
    for (const double seconds : {0.1, 0.25, 0.35}) {
        played.TapAt(place);
        played.Wait(seconds);
    }
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(taps, 0);
    played.Wait(0.3);
    played.TapAt(place);
    EXPECT_EQ(taps, 1) << "it has gone";
}

TEST_F(IntroVideoTest, AFilmThatIsMissingCountsAsSeen) {
    Film().clip = "nowhere";
    std::string error;
    Film().OnVideoError.Add([&](const std::string& why) { error = why; });
    intro->Initialize("mia");
    played.Tap("AfterFilm");
    played.Wait(1);
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(error, "The film can't be shown: it is missing or broken.");
}

TEST(VideoStreamer, PlaysWhenThereIsAConnectionAgainAndKeepsTheFilm) {
    namespace fs = std::filesystem;
    foundation::PlayedApp played{{.width = 480, .height = 270}};
    engine::World& world = played.app.world;
    const fs::path network = played.app.folders.data / "network";
    backend::RequestCaller::Make(world, {.GetFileFromS3 = "file://" + network.string() + "/"});
    foundation::GlobalSettings::Current().Region = "IL";
    world.Build("Stream", [](engine::Scene& scene) {
        engine::Object& page = ui::Page(scene, "Page");
        page.Add<VideoStreamer>().player = AddVideo(page);
    });
    VideoStreamer& stream = *world.Find<VideoStreamer>();
    std::string told;
    stream.OnVideoPlay.Add([&] { told += "play "; });
    stream.OnVideoEnd.Add([&] { told += "end "; });

    stream.Play();
    played.Wait(2);
    EXPECT_EQ(told, "");
    const fs::path film = network / "VideoAssets" / foundation::AppVersion() / "IL/QuillVideo.mp4";
    fs::create_directories(film.parent_path());
    fs::copy(played.app.folders.content / "films/intro.mp4", film);
    EXPECT_TRUE(played.WaitUntil([&] { return told == "play "; }, 9));

    fs::remove(film);
    stream.Stop();
    stream.Play();
    EXPECT_TRUE(played.WaitUntil([&] { return told == "play play end "; }, 20));
}

}  // namespace
}  // namespace shell
