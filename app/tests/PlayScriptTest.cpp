#include "engine/app/PlayScript.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include <fstream>

#include "app/Scenes.h"
#include "app/Standalone.h"
#include "engine/app/App.h"

namespace app {
namespace {

/// Plays scripts in the gallery.
class PlayScriptTest : public testing::Test {
protected:
    ~PlayScriptTest() override { std::filesystem::remove_all(folder_); }

    struct End {
        int exitCode;
        std::string errors, output;
    };
    End Play(const std::string& acts) {
        std::ofstream(folder_ / "acts") << acts;
        const engine::PlayScript script(folder_ / "acts");
        testing::internal::CaptureStderr();
        testing::internal::CaptureStdout();
        engine::App app({.name = "quillmont", .headless = true, .data = folder_ / "data"});
        AddScenes(app.world);
        PrepareStandalone(app);
        app.world.Load("Gallery");
        script.StartIn(app);
        const int exitCode = app.Run();
        return {exitCode, testing::internal::GetCapturedStderr(), testing::internal::GetCapturedStdout()};
    }

    std::string name_ = std::filesystem::temp_directory_path() / "quillmont-play-XXXXXX";
    const std::filesystem::path folder_ = mkdtemp(name_.data());
};

TEST_F(PlayScriptTest, DoesWhatAPersonWould) {
    const End end = Play(R"(
# Comments and empty lines are left out.
see "Hello, friend!"
tap @Name
type Mia לי
key Backspace
see "Mia ל"
tap @Music
drag 60 1700 60 1200 0.5
wait 1
drag @Stars 900 1000 0.2
tree
shot )" + (folder_ / "picture.png").string() +
                         "\nquit\n");
    EXPECT_EQ(end.exitCode, 0) << end.errors;
    EXPECT_NE(end.output.find("\"Mia ל\""), std::string::npos) << end.output;
    EXPECT_GT(std::filesystem::file_size(folder_ / "picture.png"), 10000u);
}

TEST_F(PlayScriptTest, EndsWithAMessageWhereAPersonCouldNotGoOn) {
    const struct {
        const char *act, *message;
    } cases[] = {
        {"tap @Nobody", "there is no @Nobody"},
        {"tap @List", "@List isn't on the screen"},  // below the edge
        {"tap @Thanks", "there is no @Thanks"},      // on a popup that is closed
        {"tap @Locked", "@Locked can't be pressed"},
        {"see @List", "@List isn't on the screen"},
        {"see \"Good night\"", "\"Good night\" isn't on the screen"},
        {"wait soon", "\"soon\" is not a number"},
        {"tap", "something is missing after the act"},
        {"key Any", "there is no key \"Any\""},
        {"shot /nowhere/picture.png", "can't write /nowhere/picture.png"},
    };
    for (const auto& [act, message] : cases) {
        const End end = Play(std::string("wait 0.1\n") + act + "\nquit\n");
        EXPECT_EQ(end.exitCode, 1) << act;
        EXPECT_NE(end.errors.find(std::string("acts, line 2: ") + message + ".\n"), std::string::npos) << end.errors;
    }
    EXPECT_THROW(Play("dance"), std::runtime_error);
}

TEST(AppStart, NeedsAFolderToSaveIn) {
    EXPECT_THROW(engine::App({.name = "quillmont", .headless = true, .data = "/dev/null/data"}), std::runtime_error);
}

}  // namespace
}  // namespace app
