#include "backend/progress/tests/TestPlayer.h"

namespace backend {
namespace {

using State = Item::State;
using Kind = ProgressSender::Kind;

class PlayerDataControllerTest : public TestPlayer {};

TEST_F(PlayerDataControllerTest, ADeedPaysOnce) {
    Choose({.uuid = "c"});
    std::string got;
    player.items.OnItemGet.Add([&](Item& item) { got += item.ID() + " "; });
    // Whoever hears of the task may set the same stat again.
    player.tasks.OnTaskComplete.Add([&](const Task&) { player.stats.RaiseFlag("L"), player.stats.Set("L", 1); });
    player.stats.RaiseFlag("L");
    player.stats.Set("L", 7);
    EXPECT_EQ(child->exp, 50);
    EXPECT_EQ(got, "pay ");
    player.sender.Send(Kind::Tasks);
    EXPECT_EQ(requests, (std::vector<std::string>{R"(c [{"uid":"lesson","type":"lessons"}])"}));
}

TEST_F(PlayerDataControllerTest, ATaskNeedsAllItsConditions) {
    Choose({});
    const std::pair<std::string, int> steps[] = {{"B", 1}, {"A", 2}, {"other", 9}};
    for (const auto& [stat, value] : steps) player.stats.Set(stat, value);
    EXPECT_EQ(StateOf("owl"), State::Locked);
    player.stats.Set("A", 5);
    EXPECT_EQ(StateOf("owl"), State::Unclaimed);
}

TEST_F(PlayerDataControllerTest, AStickerIsUnpackedOnce) {
    Choose({.uuid = "c"});
    Item& owl = *player.items.TryGetItem("owl");
    owl.ClaimItem();
    EXPECT_EQ(owl.ItemState(), State::Locked);
    player.items.AddItem("owl");
    owl.ClaimItem();
    owl.ClaimItem();
    player.items.AddItem("owl");
    player.items.AddItem("nobody knows it");
    EXPECT_EQ(owl.ItemState(), State::Claimed);
    player.sender.Send(Kind::Items);
    EXPECT_EQ(requests, (std::vector<std::string>{R"(c [{"uid":"owl","type":"sticker","value":3}])"}));
}

TEST_F(PlayerDataControllerTest, AChildHasWhatTheServerKnows) {
    ChildProfile profile{.uuid = "c", .CompletedTasks = {"lesson"}, .exp = 50};
    profile.Stats.flags = {"L"};
    profile.CollectedItems = {{"pay", 0}, {"owl", 3}, {"of an older version", 3}};
    Choose(profile);
    EXPECT_EQ(child->exp, 50);
    EXPECT_EQ(StateOf("owl"), State::Claimed);
    EXPECT_EQ(StateOf("pay"), State::Hidden);
    EXPECT_EQ(player.items.GetItems(Item::Type::sticker).size(), 1u);
    player.sender.SendAll();
    EXPECT_EQ(requests, std::vector<std::string>()) << "nothing is new";
}

// The app may end at any moment between the requests with stats, tasks and items.
TEST_F(PlayerDataControllerTest, AChildGetsWhatGotLostOnTheWay) {
    const struct {
        std::vector<std::string> tasks;
        engine::OrderedMap<std::string, int> items;
        int exp;
    } cases[] = {{{}, {}, 0}, {{"lesson"}, {}, 0}, {{}, {{"pay", 0}}, 50}, {{"lesson"}, {{"pay", 0}}, 50}};
    for (const auto& [tasks, items, exp] : cases) {
        ChildProfile profile{.uuid = "c", .CompletedTasks = tasks, .CollectedItems = items, .exp = exp};
        profile.Stats.flags = {"L"};
        Choose(profile);
        EXPECT_EQ(child->exp, 50);
    }
}

TEST_F(PlayerDataControllerTest, AChildWhoComesBackKeepsWhatTheServerRefused) {
    accepts = false;
    const ChildProfile profile{.uuid = "c"};
    Choose(profile);
    player.stats.RaiseFlag("L");
    player.stats.Set("A", 4);
    player.items.AddItem("owl");
    player.items.TryGetItem("owl")->ClaimItem();
    player.sender.SendAll();

    Choose({.uuid = "another"});
    EXPECT_EQ(child->exp, 0);
    EXPECT_EQ(player.stats.GetValueFor("A"), 0);
    Choose(profile);
    EXPECT_EQ(child->exp, 50);
    EXPECT_EQ(player.stats.GetValueFor("A"), 4);
    EXPECT_EQ(StateOf("owl"), State::Claimed);
}

TEST_F(PlayerDataControllerTest, ALogoutForgetsWhatTheChildOwns) {
    ChildProfile profile{.uuid = "c"};
    profile.CollectedItems = {{"owl", 3}};
    Choose(profile);
    const engine::Ref<Item> owl = player.items.TryGetItem("owl");
    player.ForgetChild();
    EXPECT_FALSE(owl);
    EXPECT_FALSE(player.items.IsOwned("owl"));
}

TEST_F(PlayerDataControllerTest, GemsBuyWhatTheyAreEnoughFor) {
    data.Tasks.push_back({"bought", "adventures", {{{StatIDs::BuyItem("owl")}}}, {"owl"}});
    Choose({.gems = 5});
    EXPECT_FALSE(player.BuyItemWithGems("owl", 6));
    EXPECT_EQ(StateOf("owl"), State::Locked);
    EXPECT_TRUE(player.BuyItemWithGems("owl", 5));
    EXPECT_EQ(StateOf("owl"), State::Unclaimed);
    EXPECT_EQ(child->gems, 0);
}

TEST_F(PlayerDataControllerTest, ALessonOpensWhenItsRequirementIsMet) {
    for (int i = 1; i < 200; ++i) data.Requirements.push_back({std::to_string(i), {{{"stat " + std::to_string(i)}}}});
    Choose({});
    Requirement& requirement = *player.requirements.GetRequirement(2, 1, 3);
    EXPECT_EQ(requirement.ID, "43");
    std::string met;
    requirement.OnRequirementMet.Add([&](const Requirement& each) { met += each.ID + " "; });
    EXPECT_FALSE(player.requirements.GetRequirementStatus(2, 1, 3));
    for (const std::string stat : {"stat 42", "stat 43", "stat 44", "stat 43"}) player.stats.Set(stat, 1);
    EXPECT_TRUE(player.requirements.GetRequirementStatus(2, 1, 3));
    EXPECT_EQ(met, "43 43 ");

    EXPECT_FALSE(player.requirements.GetRequirement(5, 8, 5)) << "the tables end before";
    EXPECT_FALSE(player.requirements.GetRequirementStatus(5, 8, 5));
}

}  // namespace
}  // namespace backend
