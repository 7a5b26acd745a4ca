#include "shell/loading/LoadingScreen.h"

#include <gtest/gtest.h>

#include "engine/show/Group.h"
#include "engine/show/Picture.h"
#include "foundation/settings/GlobalSettings.h"

namespace shell {
namespace {

using namespace engine;

class LoadingScreenTest : public testing::Test {
protected:
    LoadingScreenTest() {
        LoadingScreen::FirstLoad = true;
        foundation::GlobalSettings::Current() = {};
    }
    LoadingScreen& Make(bool withIntro) {
        BuildScope building(world);
        Object& object = world.ActiveScene().Add("loading");
        LoadingScreen& made = object.Add<LoadingScreen>();
        made.loadingScreenCG = object.Add<Group>();
        made.loadingBar = object.Add("bar");
        made.loadingFill = made.loadingBar->Add<Picture>();
        made.loadingFill->SetFill(0);
        const auto intro = [](const char* name) {
            return Template([name](Object& parent) -> Object& {
                Object& picture = parent.Add(name);
                picture.Add<Group>();
                return picture;
            });
        };
        if (withIntro) made.introsByRegion = {{{"IL", intro("hebrew intro")}}, intro("intro")};
        return made;
    }
    void Run(double seconds) {
        for (double t = 0; t < seconds - 0.001; t += 0.05) world.Frame(0.05);
    }

    World world;
};

TEST_F(LoadingScreenTest, ANewStepGoesOnFromWhereTheBarIs) {
    LoadingScreen& screen = Make(false);
    screen.UpdateLoading({1, 8});
    Run(0.1);
    const float half = screen.loadingFill->Fill();
    EXPECT_TRUE(half > 0 && half < 0.125f);
    screen.UpdateLoading({2, 8});
    Run(0.05);
    EXPECT_GT(screen.loadingFill->Fill(), half);
    Run(0.25);
    EXPECT_FLOAT_EQ(screen.loadingFill->Fill(), 0.25f);
}

TEST_F(LoadingScreenTest, ShowsTheRegionsIntroductionOnce) {
    foundation::GlobalSettings::Current().useRegionalIntro = true;
    foundation::GlobalSettings::Current().Region = "IL";
    LoadingScreen& screen = Make(true);
    screen.FinishLoading(4);
    Run(2);
    EXPECT_TRUE(world.FindObject("hebrew intro"));
    EXPECT_EQ(screen.loadingScreenCG->Alpha(), 1);
    Run(4);
    EXPECT_FALSE(screen.GetObject().ActiveSelf());
    EXPECT_FALSE(LoadingScreen::FirstLoad);
}

TEST_F(LoadingScreenTest, WithoutTimeOrPictureItJustGoes) {
    Make(true).FinishLoading(0);
    EXPECT_TRUE(LoadingScreen::FirstLoad) << "the introduction is still to come";
    LoadingScreen& plain = Make(false);
    plain.FinishLoading(4);
    EXPECT_EQ(plain.loadingScreenCG->Alpha(), 0);
    Run(1.1);
    EXPECT_FALSE(plain.GetObject().ActiveSelf());
}

}  // namespace
}  // namespace shell
