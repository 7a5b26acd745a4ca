#include "accounts/flow/FlowMap.h"

#include <gtest/gtest.h>

#include "accounts/flow/RequirementManager.h"
#include "engine/core/World.h"

namespace accounts {
namespace {

TEST(FlowPath, LeadsAcrossTheMapByTheNamesOfItsExits) {
    const FlowMapTemplate map{
        .AllNodes = {{.GUID = "start_1", .nodeSubType = 1, .forwardOptionsJSON = R"({"Exit":"welcome_1"})"},
                     {.GUID = "welcome_1",
                      .nodeSubType = 2,
                      .forwardOptionsJSON = R"({"New":"quiz_1","Known":"no_connection","Lost":"gone_1"})"},
                     {.GUID = "quiz_1", .nodeSubType = 2, .forwardOptionsJSON = "broken"}},
        .Start = "start_1"};
    const FlowPageBank bank{
        {"welcome", [](engine::Object& parent) -> FlowPage& { return parent.Add("Welcome").Add<FlowPage>(); }}};
    FlowPath path(map, bank);
    const auto moveTo = [&path](const char* exit) {
        path.MoveForward(exit);
        return path.Current().runtimeGUID;
    };
    EXPECT_EQ(path.Current().type, FlowPathNode::Type::Start);
    EXPECT_EQ(moveTo("Exit"), "welcome_1");
    EXPECT_TRUE(path.Current().Page);
    EXPECT_EQ(moveTo("Known"), "welcome_1");
    EXPECT_EQ(moveTo("Lost"), "welcome_1");
    EXPECT_EQ(moveTo("New"), "quiz_1");
    EXPECT_FALSE(path.Current().Page);
    for (const char* before : {"welcome_1", "start_1", "start_1"}) {
        path.MoveBack();
        EXPECT_EQ(path.Current().runtimeGUID, before);
    }
}

TEST(RequirementManager, WaitsForTheAnswerAndRemembersIt) {
    engine::World world;
    auto& requirements = world.ActiveScene().Add("Requirements").Add<RequirementManager>();
    int asked = 0;
    requirements.checksByRequirement[Requirement::Activated] = [&] {
        return ++asked % 4 ? RequirementStatus::Checking : RequirementStatus::Fulfilled;
    };
    std::vector<RequirementStatus> answers;
    const auto check = [&](Requirement requirement, bool recheck) {
        requirements.CheckRequirement(
            requirement, [&](auto status) { answers.push_back(status); }, recheck);
        for (int frame = 0; frame < 6; ++frame) world.Frame(1 / 60.);
        return std::pair(answers.size(), asked);
    };
    EXPECT_EQ(check(Requirement::Activated, false), std::pair(std::size_t(1), 4));
    EXPECT_EQ(check(Requirement::Activated, false), std::pair(std::size_t(2), 4));
    EXPECT_EQ(check(Requirement::Activated, true), std::pair(std::size_t(3), 8));
    check(Requirement::LoggedIn, false);
    EXPECT_EQ(answers.back(), RequirementStatus::Missing) << "there is no account";
}

}  // namespace
}  // namespace accounts
