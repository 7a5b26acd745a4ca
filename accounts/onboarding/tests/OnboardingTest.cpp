#include <gtest/gtest.h>

#include "accounts/flow/FlowDataBank.h"
#include "accounts/flow/FlowEvents.h"
#include "accounts/flow/FlowPage.h"
#include "accounts/onboarding/Pages.h"
#include "foundation/tests/PlayedApp.h"
#include "ui/Page.h"

namespace accounts {
namespace {

using Events = foundation::EventID::EntryFlow;
using Texts = std::vector<std::string>;

/// One page of the flow, without the flow around it.
class OnboardingTest : public testing::Test {
protected:
    ~OnboardingTest() override { FlowEvents::Reset(); }

    void Open(FlowPage& (*make)(engine::Object&)) {
        played.app.pictures.Keep("ui");
        engine::Scene& scene = played.app.world.Build("Flow", [&](engine::Scene& built) {
            bank = built.Add("Bank").Add<FlowDataBank>();
            page = make(ui::Page(built, "Page"));
        });
        played.app.world.SetActiveScene(scene);
        page->OnConfirmNext.Add([this](auto&) { ++confirms; });
        page->OnCancelReturn.Add([this](auto&) { ++cancels; });
        for (const int key : {Events::WhatsIncludedScroll, Events::WhatsIncludedExit, Events::QuizAnswered})
            foundation::AppEventSystem::Register(key, [this, key](const foundation::EventData& data) {
                heard.push_back({key, *data.Fetch<Texts>()});
            });
        foundation::AppEventSystem::Register(Events::QuizSkipped, [this](auto&) { ++skips; });
        played.Wait(0.1);
        page->OnPageEnter();
    }
    Texts Last(int key) {
        for (auto event = heard.rbegin(); event != heard.rend(); ++event)
            if (event->first == key) return event->second;
        return {};
    }

    foundation::PlayedApp played{{.width = 1080, .height = 1920}};
    engine::Ref<FlowPage> page;
    engine::Ref<FlowDataBank> bank;
    std::vector<std::pair<int, Texts>> heard;
    int confirms = 0, cancels = 0, skips = 0;
};

TEST_F(OnboardingTest, TheCarouselTellsWhereItGoesAndLeavesAtItsEnds) {
    Open(MakeWhatsIncludedPage);
    played.Tap("Next");
    EXPECT_EQ(Last(Events::WhatsIncludedScroll), Texts({"World", "Adventures"}));
    played.Tap("Back");
    played.Tap("Back");
    EXPECT_EQ(cancels, 1);
    for (int i = 0; i < 2; ++i) played.Tap("Next");
    EXPECT_EQ(confirms, 1);

    page->OnPageExit();
    EXPECT_EQ(Last(Events::WhatsIncludedExit).size(), 2);
    heard.clear();
    page->OnPageEnter();
    played.Tap("Close");
    EXPECT_EQ(cancels, 2);
    page->OnPageExit();
    EXPECT_EQ(Last(Events::WhatsIncludedExit), Texts()) << "who backs out hasn't seen it all";
}

TEST_F(OnboardingTest, ADoubleTapTurnsOnePanel) {
    Open(MakeWhatsIncludedPage);
    const engine::Vec2 next = played.screen.Middle("Next");
    for (const auto& [secondsAfter, leaves] : {std::pair{0.3, 0}, {0.6, 0}, {0.6, 1}}) {
        played.TapAt(next);
        played.Wait(secondsAfter);
        EXPECT_EQ(confirms, leaves);
    }
}

TEST_F(OnboardingTest, AFingerTurnsThePanelsOnlyWhenItMeansIt) {
    Open(MakeWhatsIncludedPage);
    const auto swipe = [this](float by, double rest) {
        played.touches.Press(0, {540, 960});
        for (int step = 1; step <= 10; ++step) {
            played.touches.Move(0, {540 + by * float(step) / 10, 960});
            played.app.Step();
        }
        played.Wait(rest);
        played.touches.Release(0, {540 + by, 960});
        played.Wait(0.5);
        return heard.size();
    };
    EXPECT_EQ(swipe(-200, 0.5), 0) << "it has come to rest in the middle";
    EXPECT_EQ(swipe(-200, 0), 1);
    EXPECT_EQ(swipe(200, 0), 2);
    EXPECT_EQ(swipe(-500, 0.5), 3) << "it has pulled the panel to the edge";
    EXPECT_EQ(Last(Events::WhatsIncludedScroll), Texts({"World", "Adventures"}));
}

TEST_F(OnboardingTest, TheQuizKeepsTheLatestAnswers) {
    Open(MakeQuizPage);
    for (const char* answer : {"Animals", "Space", "Puzzles", "Building"}) played.Tap(answer);
    played.Tap("Next");
    EXPECT_EQ(Last(Events::QuizAnswered), Texts({"Loves", "Space, Puzzles, Building"}));
    played.Tap("Words");
    played.Tap("Back");
    played.Tap("NotYet");
    EXPECT_EQ(confirms, 0);
    played.Tap("Next");
    EXPECT_EQ(confirms, 1);
    const auto answers = std::get<QuizAnswers>(*bank->Data->TryGetValue(RegDataKey::quiz_answers));
    EXPECT_EQ(*answers.TryGetValue("Reading"), "NotYet");
    EXPECT_EQ(*answers.TryGetValue("Loves"), "Space, Puzzles, Building");
    EXPECT_EQ(answers.Count(), 3) << "with the thanks";
}

TEST_F(OnboardingTest, TheQuizCanBeSkippedAndLeftBackwards) {
    Open(MakeQuizPage);
    played.Tap("Back");
    EXPECT_EQ(cancels, 1);
    played.Tap("Skip");
    EXPECT_EQ(skips, 1);
    played.Tap("Next");
    EXPECT_EQ(confirms, 1);
    EXPECT_EQ(heard.size(), 0) << "nothing was answered";
}

}  // namespace
}  // namespace accounts
