#include "engine/app/PlayScript.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/app/App.h"
#include "engine/data/tests/TemporaryFolder.h"
#include "engine/touch/Touches.h"
#include "ui/Buttons.h"
#include "ui/Fields.h"
#include "ui/Labels.h"
#include "ui/Page.h"
#include "ui/Popup.h"

namespace app {
namespace {

using engine::Object;

/// Writes how many fingers are down, and how far apart the first and the last are.
class FingerWatcher final : public engine::Component {
    void OnUpdate() override {
        const auto fingers = GetWorld().System<engine::Touches>().Down();
        const float apart = fingers.empty() ? 0 : engine::Distance(fingers.front().position, fingers.back().position);
        GetObject().Get<engine::Label>()->SetText(std::to_string(fingers.size()) + " fingers, " +
                                                  std::to_string(int(apart)) + " apart");
    }
};

void BuildRoom(engine::Scene& scene) {
    Object& page = ui::Page(scene, "Room");
    const auto add = [&page](const char* name, float y) -> Object& {
        Object& place = page.Add(name);
        place.GetTransform().SetPosition({0, y});
        return place;
    };
    engine::Label& count = ui::Text(add("Top", 700), {.name = "Count"});
    count.SetText("None yet").GetTransform().SetSize({600, 100});
    ui::TextField(add("Writing", 500), {.name = "Name"});
    ui::Slider(add("Sliding", 300),
               {.name = "Stars", .max = 4, .wholeNumbers = true, .onChange = [&count](float stars) {
                    count.SetText(std::to_string(int(stars)) + " stars");
                }});
    ui::Button(add("Pressing", 0),
               {.name = "Clear", .icon = "ui/star", .onClick = [&count] { count.SetText("Clear"); }});
    ui::Button(add("Locked", -200), {.name = "Lock", .icon = "ui/lock"}).SetInteractable(false);
    ui::Button(add("Below", -2000), {.name = "Cellar", .icon = "ui/star"});
    ui::Button(add("Behind", -500), {.name = "Covered", .icon = "ui/star"});
    ui::Button(add("Before", -500), {.name = "Cover", .icon = "ui/star", .width = 500});

    engine::Label& fingers = ui::Text(add("Bottom", -750), {.name = "Fingers"});
    fingers.GetTransform().SetSize({600, 100});
    fingers.GetObject().Add<FingerWatcher>();
    ui::Popup& popup = ui::MakePopup(page, {.name = "Question", .text = "Play.Sure"});
    ui::Button(*popup.sheet, {.name = "Yes", .icon = "ui/check", .onClick = [&popup] { popup.Close(); }});
    ui::Button(add("Asking", 150), {.name = "Ask", .icon = "ui/star", .onClick = [&popup] { popup.Open(); }});
}

/// Plays scripts in a room with a few things.
class PlayScriptTest : public testing::Test {
protected:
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
        app.world.AddRecipe("Room", {BuildRoom});
        app.world.Load("Room");
        script.StartIn(app);
        const int exitCode = app.Run();
        return {exitCode, testing::internal::GetCapturedStderr(), testing::internal::GetCapturedStdout()};
    }

    const engine::TemporaryFolder folder_;
};

TEST_F(PlayScriptTest, DoesWhatAPersonWould) {
    const auto picture = folder_ / "picture.png";
    std::filesystem::create_directory(folder_ / "data");
    std::ofstream(folder_ / "data/note.txt") << "Mia\nand more";
    const End end = Play(R"(
# Comments and empty lines are left out.
see "None yet"
drag @Knob 1000 660 0.2
see "4 stars"
drag 800 660 @Sliding 0.2
see "2 stars"
tap @Clear
wait 0.5
see "Clear"
tap @Name
type <note.txt
type , לי
key Backspace
tree
shot )" + picture.string() +
                         "\nquit\n");
    EXPECT_EQ(end.exitCode, 0) << end.errors;
    EXPECT_NE(end.output.find("\"Mia, ל"), std::string::npos) << end.output;
    EXPECT_GT(std::filesystem::file_size(picture), 1000u);
}

TEST_F(PlayScriptTest, UsesSeveralFingers) {
    const End end = Play(R"(
press 1 400 1800
press 2 600 1800
see "2 fingers, 200 apart"
move 2 900 1800 0.3
see "2 fingers, 500 apart"
tap @Clear
see "Clear"
release 1
see "1 fingers"
release 2
see "0 fingers")");
    EXPECT_EQ(end.exitCode, 0) << end.errors;
}

TEST_F(PlayScriptTest, WaitsUntilNothingIsInFrontAnyMore) {
    const End end = Play(R"(
tap @Ask
wait @Yes
tap @Yes
wait @Clear
wait 0.5
tap @Clear
wait "Clear"
tap @Ask
wait @Yes
see @Clear)");
    EXPECT_NE(end.errors.find("line 11: @Clear is covered"), std::string::npos) << end.errors;
}

TEST_F(PlayScriptTest, EndsWithAMessageWhereAPersonCouldNotGoOn) {
    const struct {
        const char *act, *message;
    } cases[] = {
        {"tap @Nobody", "there is no @Nobody"},
        {"tap @Cellar", "@Cellar isn't on the screen"},
        {"tap @Covered", "@Covered is covered by @Cover"},
        {"tap @Lock", "@Lock can't be pressed"},
        {"tap @Count", "@Count is covered"},
        {"see @Cellar", "@Cellar isn't on the screen"},
        {"see \"Good night\"", "\"Good night\" isn't on the screen"},
        {"see Clear", "Clear is neither @Name nor \"words\""},
        {"release 1", "finger 1 isn't down"},
        {"press 0 5 5", "fingers count from 1 to 9"},
        {"wait soon", "\"soon\" is not a number"},
        {"tap \"Clear\"", "\"Clear\" is neither @Name nor a point"},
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
