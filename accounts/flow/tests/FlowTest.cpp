#include <gtest/gtest.h>

#include "accounts/flow/FlowEvents.h"
#include "accounts/flow/PageSwitcher.h"
#include "accounts/flow/VerticalFlowStateMachine.h"
#include "engine/core/World.h"
#include "engine/show/Canvas.h"
#include "engine/show/Picture.h"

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
        root.Add<engine::Canvas>();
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
        for (int frame = 0; frame < 90; ++frame) world.Frame(1 / 60.);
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

TEST_F(FlowTest, PassesOverPlacesWithoutAPage) {
    Start({{ChildFlow, Welcome, ChildDetails, Login}, 2}, Pool());
    EXPECT_EQ(Arrive(), Login);
    EXPECT_EQ(Back(), Welcome);
    FlowEvents::Invoke(EventKey::SequenceSwitch,
                       FlowPreset(std::make_shared<FlowSequencePreset>("nothing", FlowSequence{{ChildDetails}})));
    Page().OnConfirm();
    EXPECT_EQ(ends, 1);

    Start({{ChildDetails}}, Pool());
    EXPECT_EQ(ends, 2) << "a flow without any page is over at once";
}

TEST_F(FlowTest, PassesOverAPageWithNothingOnIt) {
    FlowPagePool pool = Pool();
    pool.Pages.insert(pool.Pages.begin(), {ChildFlow, [](engine::Object& parent) -> FlowPage& {
                                               auto& page = parent.Add("Page").Add<FlowPage>();
                                               page.onEnter.Bind(page, &FlowPage::PassOver);
                                               return page;
                                           }});
    Start({{Welcome, ChildFlow, Login}}, pool);
    EXPECT_EQ(Next(), Login);
    EXPECT_EQ(Back(), Welcome);
}

TEST_F(FlowTest, ChangesItsMindWhileAPageIsOnItsWay) {
    Start({{Welcome, LanguageSelect}}, Pool());
    Page().OnConfirm();
    for (int frame = 0; frame < 5; ++frame) world.Frame(1 / 60.);
    FlowEvents::Invoke(EventKey::SequenceOverride,
                       FlowPreset(std::make_shared<FlowSequencePreset>("quiz", FlowSequence{{Quiz}})));
    EXPECT_EQ(Arrive(), Quiz);
}

TEST_F(FlowTest, AnswersTheKeys) {
    Start({{Welcome, Login, Quiz}}, Pool());
    world.System<engine::Keys>().Press(engine::Key::Return);
    EXPECT_EQ(Arrive(), Welcome) << "there is no button that it could press";
    const auto addButton = [this](const char* name, engine::Vec2 place) -> engine::Button& {
        engine::Object& object = Page().GetObject().Add(name);
        object.GetTransform().SetSize({100, 100}).SetPosition(place);
        object.Add<engine::Picture>();
        return object.Add<engine::Button>();
    };
    Next();
    Page().nextButton = addButton("Next", {0, -200});
    Page().cancelButton = addButton("Back", {0, 200});
    Page().EnableButtons();
    world.System<engine::Keys>().Press(engine::Key::Escape);
    EXPECT_EQ(Arrive(), Welcome);
    Next();
    engine::Object& cover = world.ActiveScene().Add("Cover");
    cover.Add<engine::Canvas>().order = 1;
    cover.Add<engine::Picture>();
    world.System<engine::Keys>().Press(engine::Key::Return);
    EXPECT_EQ(Arrive(), Login) << "a finger can't reach the button, either";
    cover.Destroy();
    world.Frame(1 / 60.);
    world.System<engine::Keys>().Press(engine::Key::Return);
    EXPECT_EQ(Arrive(), Quiz);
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
    EXPECT_EQ(TakePassword(*bank.Data), "first");
    EXPECT_EQ(TextIn(*bank.Data, RegDataKey::password), "");
    FlowEvents::Reset();
}

}  // namespace
}  // namespace accounts
