#include <gtest/gtest.h>

#include "accounts/flow/FlowEvents.h"
#include "accounts/flow/PageSwitcher.h"
#include "accounts/flow/VerticalFlowStateMachine.h"
#include "engine/core/World.h"

namespace accounts {
namespace {

using enum PageType;

/// A flow whose pages do nothing but stand there.
class FlowTest : public testing::Test {
protected:
    ~FlowTest() override { FlowEvents::Reset(); }

    FlowPagePool Pool(std::vector<PageType> skippedOnBack = {}) {
        FlowPagePool pool;
        for (const PageType type : {Introduction, Welcome, LanguageSelect, Login, Quiz, UserVerify})
            pool.Pages.push_back({type, [=](engine::Object& parent) -> FlowPage& {
                                      auto& page = parent.Add("Page").Add<FlowPage>();
                                      page.skipOnBack = std::ranges::find(skippedOnBack, type) != skippedOnBack.end();
                                      return page;
                                  }});
        return pool;
    }
    void Start(const FlowSequence& sequence, FlowPagePool pool) {
        engine::Object& root = world.ActiveScene().Add("Flow");
        root.GetTransform().SetSize({1080, 1920});
        auto& switcher = root.Add<PageSwitcher>();
        machine = &root.Add<VerticalFlowStateMachine>();
        machine->pagePoolParent = root;
        machine->OnFirstPageEnter.Add(switcher, &PageSwitcher::EnterFirstPage);
        machine->OnPageSwitch.Add(switcher, &PageSwitcher::Switch);
        machine->OnFlowEnd.Add([this] { ++ends; });
        machine->Init(sequence, std::move(pool));
    }
    FlowPage& Page() { return *machine->PageOf(machine->CurrentPage()); }
    PageType Next() { return Page().OnConfirm(), Arrive(); }
    PageType Back() { return Page().OnCancel(), Arrive(); }
    PageType Arrive() {
        for (int frame = 0; frame < 60; ++frame) world.Frame(1 / 60.);
        int shown = 0;
        for (const FlowPage* page : world.FindAll<FlowPage>()) shown += page->IsActive();
        EXPECT_EQ(shown, 1) << "exactly the current page is there";
        EXPECT_TRUE(Page().IsActive());
        return machine->CurrentPage();
    }

    engine::World world;
    VerticalFlowStateMachine* machine = nullptr;
    int ends = 0;
};

TEST_F(FlowTest, LeadsThroughTheSequenceAndBack) {
    Start({{Welcome, LanguageSelect, Login, UserVerify}, 1}, Pool({Login}));
    EXPECT_EQ(Arrive(), LanguageSelect);
    EXPECT_EQ(Next(), Login);
    EXPECT_EQ(Next(), UserVerify);
    EXPECT_EQ(Back(), LanguageSelect) << "the login is passed over";
    EXPECT_EQ(Next(), Login) << "but comes again on the way forward";
    EXPECT_EQ(Back(), LanguageSelect);
    EXPECT_EQ(Back(), Welcome);
    EXPECT_EQ(Back(), Welcome) << "nothing lies before it";
}

TEST_F(FlowTest, AnswersOnlyThePageThatIsShown) {
    Start({{Welcome, LanguageSelect, Login}}, Pool());
    FlowPage& welcome = Page();
    welcome.OnConfirm();
    welcome.OnConfirm();  // tapped twice
    EXPECT_EQ(Arrive(), LanguageSelect);
    Next();
    Page().OnConfirm();
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(Page().IsActive()) << "the flow is over";
}

TEST_F(FlowTest, TakesNewWays) {
    Start({{Welcome, Login}}, Pool());
    FlowEvents::Invoke(EventKey::SequenceSwitch,
                       FlowPreset(std::make_shared<FlowSequencePreset>("quiz", FlowSequence{{Quiz, UserVerify}})));
    EXPECT_EQ(Next(), Quiz);
    EXPECT_EQ(Back(), Welcome);

    const FlowPreset login = std::make_shared<FlowSequencePreset>("login", FlowSequence{{Login, UserVerify}});
    FlowEvents::Invoke(EventKey::SequenceOverride, login);
    EXPECT_EQ(Arrive(), Login);
    FlowEvents::Invoke(EventKey::SequenceOverride, login);
    EXPECT_EQ(Arrive(), Login) << "it is shown already";
    EXPECT_EQ(Back(), Login) << "the old way is gone";
}

TEST_F(FlowTest, ReturnsToTheGameWhereAllowed) {
    int returns = 0;
    FlowEvents::Register(EventKey::ReturnToGame, [&](const auto&) { ++returns; });
    Start({{Welcome, Login}}, Pool());
    Page().OnCancel();
    EXPECT_EQ(returns, 0);
    machine->returnToGameOnBack = true;
    Page().OnCancel();
    EXPECT_EQ(returns, 1);
}

TEST(FlowDataBank, KeepsTheLatestAnswers) {
    engine::World world;
    auto& bank = world.ActiveScene().Add("Bank").Add<FlowDataBank>();
    FlowEvents::Invoke(EventKey::LoginInputSend,
                       FlowInput{{RegDataKey::email, "a@home.com"}, {RegDataKey::password, "first"}});
    FlowEvents::Invoke(EventKey::InputSend, foundation::Pair{RegDataKey::email, FlowValue("b@home.com")});
    FlowEvents::Invoke(EventKey::InputSend, "no pair");
    EXPECT_EQ(TextIn(*bank.Data, RegDataKey::email), "b@home.com");
    EXPECT_EQ(TextIn(*bank.Data, RegDataKey::password), "first");
    bank.ForgetPassword();
    EXPECT_EQ(TextIn(*bank.Data, RegDataKey::password), "");
    FlowEvents::Reset();
}

}  // namespace
}  // namespace accounts
