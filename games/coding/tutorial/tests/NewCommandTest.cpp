#include <algorithm>

#include "engine/core/tests/LogLines.h"
#include "games/coding/editor/CodeItemObj.h"
#include "games/coding/editor/CommandBar.h"
#include "games/coding/scenes/TinkerpawScene.h"
#include "games/coding/tips/TooltipWindowManager.h"
#include "games/coding/tutorial/IngameTutorial.h"
#include "games/coding/tutorial/TpawDragDropAction.h"
#include "shell/games/tests/PlayedScene.h"
#include "shell/lessons/MiniGameBackToMainScript.h"

namespace Tinkerpaw {
namespace {

using engine::Vec2;

/// A level that begins with a new command.
class PlayedLesson final : public shell::PlayedScene {
public:
    explicit PlayedLesson(const std::string& level) : PlayedScene(BuildTinkerpawScene) {
        AddLesson({{"a", "Games_Data/Tinkerpaw/Levels/Tinkerpaw_Level_" + level}});
        app.world.Build("Home", [](engine::Scene& scene) { shell::BuildHomeButton(scene); });
        Start();
        WaitFor("Practice1");
        Wait(0.1);
    }
    void Drag(const std::string& piece, const std::string& place, Vec2 beside = {}) {
        const Vec2 from = screen.Middle(piece), to = screen.Middle(place) + beside;
        touches.Press(0, from);
        touches.Move(0, (from + to) / 2);
        touches.Move(0, to);
        app.Step();
        touches.Release(0, to);
        Wait(0.5);
    }
    void Practise() {
        Drag("Practice1", "Place1");
        Drag("Practice2", "Place2");
    }
    /// Commands of the bar that answer a finger.
    std::vector<CodeItemObj*> OpenCommands() {
        auto items = app.world.Find<CommandBar>()->GetObject().GetAllInChildren<CodeItemObj>();
        std::erase_if(items, [](const CodeItemObj* item) { return !item->Enabled(); });
        return items;
    }
};

TEST(NewCommandTest, IsPractisedAndThenTouchedBeforeTheOthers) {
    for (const std::string level : {"34", "41", "48"}) {
        PlayedLesson game(level);
        game.Practise();
        EXPECT_FALSE(game.screen.Sees("Glow"));
        game.Tap("Body");
        ASSERT_TRUE(game.WaitFor("Glow")) << level;
        ASSERT_EQ(game.OpenCommands().size(), 1u) << level;

        const Vec2 place = game.screen.Middle("Glow");
        game.touches.Press(0, place);
        game.touches.Release(0, place);
        game.Wait(0.1);
        EXPECT_TRUE(game.app.world.Find<TooltipWindowManager>()->IsTooltipEnabled()) << level;
        EXPECT_EQ(game.OpenCommands().size(), 3u) << level;
        EXPECT_FALSE(game.screen.Sees("Glow")) << level;
    }
}

TEST(NewCommandTest, APieceStaysOnlyInItsPlace) {
    PlayedLesson game("34");
    const Vec2 start = game.screen.Middle("Practice1"), place = game.screen.Middle("Place1");
    game.Drag("Practice1", "Place1", {-TpawDragDropAction::kDropCorrectionRadius - 2, 0});
    EXPECT_EQ(game.screen.Middle("Practice1"), start);
    game.Drag("Practice1", "Place1", {-TpawDragDropAction::kDropCorrectionRadius + 2, 0});
    EXPECT_EQ(game.screen.Middle("Practice1"), place);
    game.Drag("Practice1", "Practice2");
    EXPECT_EQ(game.screen.Middle("Practice1"), place);
}

TEST(NewCommandTest, WhoSkipsItMayUseAllCommands) {
    PlayedLesson game("41");
    EXPECT_FALSE(game.screen.Sees("Home")) << "it would cover the button that skips";
    game.Tap("Skip");
    game.Tap("SkipYes");
    game.Wait(1);
    EXPECT_TRUE(game.screen.Sees("Home"));
    game.Tap("Body");
    game.Wait(1);
    EXPECT_FALSE(game.screen.Sees("Glow"));
    EXPECT_EQ(game.OpenCommands().size(), 3u);
}

TEST(IngameTutorialTest, TheFirstOfTwoHasTheId) {
    foundation::PlayedApp played;
    engine::LogLines log;
    std::string told;
    TpawShowIngameTutorial* show = nullptr;
    played.app.world.Build("Test", [&](engine::Scene& scene) {
        show = &scene.Add("Show").Add<TpawShowIngameTutorial>();
        for (const std::string name : {"first", "second"})
            scene.Add(name).Add<IngameTutorial>().onTrigger.Bind([&told, name] { told += name; });
    });
    EXPECT_EQ(log.Take().size(), 1u);
    show->TriggerIngameTutorial();
    EXPECT_EQ(told, "first");

    played.app.world.FindObject("first")->Destroy();
    played.app.Step();
    show->TriggerIngameTutorial();
    EXPECT_EQ(told, "first");
    EXPECT_EQ(log.Take().size(), 1u);
}

}  // namespace
}  // namespace Tinkerpaw
