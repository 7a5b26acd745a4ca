#include "backend/progress/ProgressSender.h"

#include <gtest/gtest.h>

namespace backend {
namespace {

using Kind = ProgressSender::Kind;
using Lines = std::vector<std::string>;

class ProgressSenderTest : public testing::Test {
protected:
    Lines Take() { return std::exchange(requests, {}); }
    void Answer(bool accepted) {
        const auto answer = answers.front();
        answers.erase(answers.begin());
        answer(accepted);
    }

    Lines requests;
    std::vector<std::function<void(bool)>> answers;
    ProgressSender sender{[this](Kind, const std::string& uuid, const std::string& json, const auto& answer) {
        requests.push_back(uuid + " " + json);
        answers.push_back(answer);
    }};
};

TEST_F(ProgressSenderTest, WritesEachKindAsTheServerWantsIt) {
    sender.Add(Kind::Stats, "c", "LCD", {"normal", 3});
    sender.Add(Kind::Stats, "c", "a \"flag\"", {"bool", 1});
    sender.Add(Kind::Stats, "c", "LCD", {"normal", 4});
    sender.Add(Kind::Tasks, "c", "t", {"lessons"});
    sender.Add(Kind::Items, "c", "i", {"xp", 50});
    EXPECT_EQ(sender.QueueSize(Kind::Stats), 2);
    sender.SendAll();
    EXPECT_EQ(Take(), (Lines{R"(c {"LCD":{"type":"normal","value":4},"a \"flag\"":{"type":"bool","value":1}})",
                             R"(c [{"uid":"t","type":"lessons"}])", R"(c [{"uid":"i","type":"xp","value":50}])"}));
    EXPECT_EQ(sender.QueueSize(Kind::Stats), 0);
    EXPECT_TRUE(sender.IsSending());
    for (int i = 0; i < 3; ++i) Answer(true);
    EXPECT_FALSE(sender.IsSending());
    sender.SendAll();
    EXPECT_EQ(Take(), Lines());
}

TEST_F(ProgressSenderTest, WhatIsRefusedGoesFirstNextTimeWithItsNewestValue) {
    sender.Add(Kind::Tasks, "c", "one", {"x"});
    sender.Add(Kind::Tasks, "c", "two", {"x"});
    sender.Send(Kind::Tasks);
    sender.Add(Kind::Tasks, "c", "three", {"x"});
    sender.Add(Kind::Tasks, "c", "one", {"y"});
    EXPECT_EQ(sender.GetUnsent(Kind::Tasks, "c").Keys(), (Lines{"one", "two", "three"}));
    Take();
    Answer(false);
    EXPECT_EQ(Take(), Lines()) << "never by itself";
    sender.Send(Kind::Tasks);
    EXPECT_EQ(Take(), (Lines{R"(c [{"uid":"one","type":"y"},{"uid":"two","type":"x"},{"uid":"three","type":"x"}])"}));
}

TEST_F(ProgressSenderTest, AnOlderValueCannotArriveLast) {
    for (const bool accepted : {true, false}) {
        sender.Add(Kind::Stats, "c", "a", {"normal", 1});
        sender.Send(Kind::Stats);
        sender.Add(Kind::Stats, "c", "a", {"normal", 2});
        sender.Send(Kind::Stats);
        EXPECT_EQ(Take(), (Lines{R"(c {"a":{"type":"normal","value":1}})"}));
        Answer(accepted);
        EXPECT_EQ(Take(), (Lines{R"(c {"a":{"type":"normal","value":2}})"})) << accepted;
        Answer(true);
        EXPECT_FALSE(sender.IsSending());
    }
}

TEST_F(ProgressSenderTest, ChangesBelongToTheirChild) {
    sender.Add(Kind::Tasks, "c-1", "t", {"x"});
    sender.Send(Kind::Tasks);
    Answer(false);
    Take();
    sender.Add(Kind::Tasks, "c-2", "t", {"x"});
    sender.Send(Kind::Tasks);
    EXPECT_EQ(Take(), (Lines{R"(c-1 [{"uid":"t","type":"x"}])", R"(c-2 [{"uid":"t","type":"x"}])"}));

    sender.Forget();
    Answer(false);
    Answer(false);
    sender.SendAll();
    EXPECT_EQ(Take(), Lines());
}

}  // namespace
}  // namespace backend
