#include "foundation/screens/ScreenSwapper.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/show/Group.h"
#include "engine/show/Picture.h"

namespace foundation {
namespace {

using namespace engine;

class ScreenSwapperTest : public testing::Test {
protected:
    /// A cover that takes 0.5 s to come and 0.3 s to go.
    static Object& MakeCover(Object& parent) {
        Object& cover = parent.Add("cover");
        ClipPlayer& player = cover.Add<ClipPlayer>();
        player.AddState("In", Clip(0.5)).On("OutAnimation", "Out");
        player.AddState("Out", Clip(0.3));
        return cover;
    }
    ScreenSwapperTest() {
        former_ = SetLogTarget([this](LogLevel level, const std::string& line) {
            if (level == LogLevel::Error) errors.push_back(line.substr(line.find("| ") + 2));
        });
        world.AddRecipe("Level", {[](Scene& scene) { scene.Add("level"); }});
    }
    ScreenSwapper& MakeSwapper() {
        BuildScope building(world);
        Object& object = world.ActiveScene().Add("swapper");
        Object& bar = object.Add("bar");
        ScreenSwapper& made = object.Add<ScreenSwapper>();
        made.loadingBar = bar.Add<Group>();
        made.loadingBarFill = bar.Add<Picture>();
        made.swapAnims = {{"Default", MakeCover},
                          {"Broken", [](Object& parent) -> Object& { return parent.Add("still cover"); }}};
        return made;
    }
    ~ScreenSwapperTest() { SetLogTarget(former_); }

    void Run(double seconds) {
        for (double t = 0; t < seconds - 0.001; t += 0.1) world.Frame(0.1);
    }
    bool Covered() const { return world.FindObject("cover"); }
    ScreenSwapper::Action Note(const char* word) {
        return [this, word] { done += word; };
    }

    LogTarget former_;
    std::vector<std::string> errors;
    std::string done;
    World world;
    ScreenSwapper& swapper = MakeSwapper();
};

TEST_F(ScreenSwapperTest, MakesTheChangeWhileCovered) {
    swapper.SwapScreens("Default", Note("changed"));
    Run(0.4);
    EXPECT_EQ(done, "");
    Run(0.2);
    EXPECT_EQ(done, "changed");
    EXPECT_TRUE(ScreenSwapper::IsAnimating && Covered());
    Run(1);
    EXPECT_FALSE(ScreenSwapper::IsAnimating || Covered());
}

TEST_F(ScreenSwapperTest, WaitsUntilTheChangeIsReady) {
    swapper.SwapScreens("Default", Note("changed"), false);
    Run(5);
    EXPECT_TRUE(Covered());
    swapper.SetReadyToSwap(true);
    Run(0.7);
    EXPECT_FALSE(Covered());
}

TEST_F(ScreenSwapperTest, WhileOneCoverIsUpASecondSwapIsDoneAtOnceAndAWaitingOneNotAtAll) {
    swapper.SwapScreens("Default", Note("1"));
    swapper.SwapScreens("Default", Note("2"));
    swapper.SwapAndWaitUntil(
        "Default", [] { return true; }, Note("3"));
    EXPECT_EQ(done, "2");
    Run(2);
    EXPECT_EQ(done, "21");
    EXPECT_EQ(errors, std::vector<std::string>(2, "Trying to swap while swapping!"));
}

TEST_F(ScreenSwapperTest, ACoverThatIsMissingOrCannotMoveHoldsNothingUp) {
    swapper.SwapScreens("Broken", Note("1"));
    swapper.SwapScreens("Nowhere", Note("2"));
    EXPECT_EQ(done, "12");
    ScreenSwapper::LoadScene("Nowhere", "Level", {}, Note("3"));
    Run(1);
    EXPECT_EQ(done, "123");
    EXPECT_TRUE(world.FindObject("level"));
    EXPECT_FALSE(world.FindObject("still cover"));
    EXPECT_FALSE(ScreenSwapper::IsAnimating);
    EXPECT_EQ(errors,
              (std::vector<std::string>{"No animator found on still cover!", "Swap animator Nowhere does not exist.",
                                        "Swap animator Nowhere does not exist."}));
}

TEST_F(ScreenSwapperTest, LoadsASceneWithABarAndWaitsForItsGame) {
    ScreenSwapper::LoadScene("Default", "Level", Note("before "), Note("after"), false);
    Run(0.9);
    EXPECT_EQ(done, "before ");
    EXPECT_GT(swapper.loadingBar->Alpha(), 0);
    Run(3);
    EXPECT_EQ(done, "before after");
    EXPECT_EQ(swapper.loadingBarFill->Fill(), 1);
    EXPECT_TRUE(Covered());
    swapper.SetReadyToSwap(true);
    Run(2);
    EXPECT_FALSE(Covered());
    EXPECT_EQ(swapper.loadingBar->Alpha(), 0);
}

TEST_F(ScreenSwapperTest, ASecondTapOnALevelLoadsNothingMore) {
    ScreenSwapper::LoadScene("Default", "Level", {}, Note("1"));
    ScreenSwapper::LoadScene("Default", "Level", {}, Note("2"));
    Run(0.7);
    ScreenSwapper::LoadScene("Default", "Level", {}, Note("3"));
    Run(4);
    EXPECT_EQ(done, "1");
    EXPECT_FALSE(ScreenSwapper::IsAnimating || Covered());
    EXPECT_EQ(errors, std::vector<std::string>(2, "Trying to load Level while loading!"));
    ScreenSwapper::LoadScene("Default", "Level", {}, Note("4"));
    Run(4);
    EXPECT_EQ(done, "14");
}

TEST_F(ScreenSwapperTest, ASceneThatLoadsUnderAnotherCoverHasItsOwn) {
    swapper.SwapScreens("Default", Note("changed "));
    Run(0.4);
    ScreenSwapper::LoadScene("Default", "Level", {}, Note("loaded"), false);
    Run(4);
    EXPECT_EQ(done, "changed loaded");
    EXPECT_TRUE(ScreenSwapper::IsAnimating && Covered()) << "the first cover's end doesn't uncover the second change";
    swapper.SetReadyToSwap(true);
    Run(2);
    EXPECT_FALSE(ScreenSwapper::IsAnimating || Covered());
}

TEST_F(ScreenSwapperTest, LoadsAlsoWhileThereIsNoSwapper) {
    swapper.GetObject().Destroy();
    world.Frame(0.1);
    ScreenSwapper::LoadScene("Default", "Level", Note("before "), Note("after"));
    Run(0.5);
    EXPECT_EQ(done, "before after");
    EXPECT_TRUE(world.FindObject("level"));
}

TEST_F(ScreenSwapperTest, WaitsForARoutineAndThenForACondition) {
    bool isReady = false;
    swapper.SwapAndWaitUntil(
        "Default",
        [this]() -> Routine<> {
            co_await Seconds(1);
            done += "routine";
        },
        [&isReady] { return isReady; });
    Run(5);
    EXPECT_EQ(done, "routine");
    EXPECT_TRUE(Covered());
    isReady = true;
    Run(2);
    EXPECT_FALSE(Covered());
}

}  // namespace
}  // namespace foundation
