#include <gtest/gtest.h>

#include "backend/progress/DataService.h"
#include "engine/core/tests/LogLines.h"
#include "engine/draw/Pictures.h"
#include "foundation/tests/PlayedApp.h"
#include "hub/adventures/AdventureDefinition.h"
#include "hub/robots/RobotsRecipes.h"

namespace hub {
namespace {

using backend::Item;

/// All that a child can win has its picture, and its name in every language.
class RewardContentTest : public testing::Test {
protected:
    void ExpectPicture(const std::string& picture) {
        log.Take();
        pictures.Get(picture);
        EXPECT_TRUE(log.Take(engine::LogLevel::Warning).empty()) << picture;
    }
    void ExpectText(const std::string& key) {
        EXPECT_TRUE(english.TextByKey.ContainsKey(key)) << key;
        EXPECT_TRUE(hebrew.TextByKey.ContainsKey(key)) << key;
    }

    foundation::LanguageContainer ReadTexts(const char* table) {
        return foundation::LanguageContainer::FromTable(
            played.app.files.Read(played.app.folders.content / "texts" / table).value());
    }

    foundation::PlayedApp played;
    const foundation::LanguageContainer english = ReadTexts("US_en.csv"), hebrew = ReadTexts("IL_iw.csv");
    engine::Pictures& pictures = played.app.world.System<engine::Pictures>();
    engine::LogLines log;
};

TEST_F(RewardContentTest, IsThereForEachIdOfTheDatabase) {
    const auto adventures = ReadAdventures(played.app.world);
    for (const Item::Data& item : played.app.world.System<backend::DataService>().data.Items) {
        if (item.ItemType == Item::Type::title || item.ItemType == Item::Type::sticker) {
            ExpectPicture("rewards/" + item.ID);
            ExpectText((item.ItemType == Item::Type::title ? "Title." : "Sticker.") + item.ID);
        } else if (item.ItemType == Item::Type::adventure) {
            ASSERT_TRUE(adventures.ContainsKey(item.Payload)) << item.Payload;
            ExpectPicture("adventures/" + adventures.At(item.Payload).picture);
            ExpectText("Adventure." + item.Payload);
        } else {
            EXPECT_TRUE(item.ItemType == Item::Type::xp || item.ItemType == Item::Type::trophies) << item.ID;
        }
    }
}

TEST_F(RewardContentTest, IsThereForEachPartOfARobot) {
    const RobotsRecipes& recipes = played.app.world.System<RobotsRecipes>();
    EXPECT_EQ(recipes.robots.size(), 6u);
    for (const RobotsRecipes::Robot& robot : recipes.robots) {
        EXPECT_EQ(robot.parts.size(), 4u) << robot.name;
        ExpectPicture("workshop/plan-" + robot.name);
        ExpectPicture("robots/" + robot.name + "-happy");
        for (const RobotsRecipes::Part& part : robot.parts) ExpectPicture("robots/" + part.id);
    }
}

}  // namespace
}  // namespace hub
