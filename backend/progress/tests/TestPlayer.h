#pragma once

#include <gtest/gtest.h>

#include <chrono>

#include "backend/progress/GameData.h"
#include "backend/progress/PlayerDataController.h"
#include "backend/progress/StatIDs.h"
#include "backend/records/ChildProfile.h"
#include "engine/core/Clock.h"
#include "engine/core/tests/LogLines.h"

namespace backend {

/// A child who plays, with little to earn, on the 7th of March 2024.
class TestPlayer : public testing::Test {
protected:
    TestPlayer() {
        engine::WallClock::SetSource([this] { return now; });
    }
    ~TestPlayer() override { engine::WallClock::SetSource({}); }

    void Choose(const ChildProfile& profile) {
        child = std::make_shared<ChildProfile>(profile);
        player.InitializeItemBank(child);
        player.items.AddItemListener(Item::Type::xp, [this](Item& item) { child->exp += item.GetValue(); });
        player.InitializePlayerData();
    }
    Item::State StateOf(const std::string& item) { return player.items.TryGetItem(item)->ItemState(); }

    /// What went to the server: "stats c-1 {...}". It accepts all or nothing.
    std::vector<std::string> requests;
    bool accepts = true;

    engine::LogLines log;
    std::chrono::sys_seconds now = std::chrono::sys_days(std::chrono::year(2024) / 3 / 7) + std::chrono::hours(10);
    GameData data{
        .Items = {{"pay", Item::Type::xp, "50"}, {"gem", Item::Type::trophies, "2"}, {"owl", Item::Type::sticker, ""}},
        .Tasks = {{"lesson", "lessons", {{{"L"}}}, {"pay"}},
                  {"collector", "stickers", {{{"A", 3}, {"B", 1}}}, {"owl"}},
                  {"first-day", "daily_reward", {{{StatIDs::DailyRewardsCollected}}}, {"gem"}}},
        .DailyRewards = {"gem", "owl"},
        .Dailies = {{"2024-03-06", "{'task_id':'t-6','text_key':'k','game_id':'Pipes','level':9}"},
                    {"2024-03-07", "{'task_id':'t-7','text_key':'k','game_id':'TileMatch','level':1}"}},
        .DailyTasks = {{"t-6", "[{'stat':'LCD','value':20240306}]"}, {"t-7", "[{'stat':'LCD','value':'20240307'}]"}},
    };
    PlayerDataController player{
        data, [this](ProgressSender::Kind, const std::string& uuid, const std::string& json, const auto& answer) {
            requests.push_back(uuid + " " + json);
            answer(accepts);
        }};
    std::shared_ptr<ChildProfile> child;
};

}  // namespace backend
