#include "engine/core/tests/LogLines.h"
#include "foundation/tests/TestApp.h"
#include "games/tilematch/coins/CurrencyController.h"
#include "games/tilematch/coins/CurrencyHelper.h"
#include "games/tilematch/powerups/PUController.h"

namespace tilematch {
namespace {

TEST(TileCoinsTest, AmountsAreWrittenShort) {
    for (const auto& [amount, text] : std::vector<std::pair<int, std::string>>{{-5, "-5"},
                                                                               {0, "0"},
                                                                               {999, "999"},
                                                                               {1000, "1K"},
                                                                               {1500, "1.5K"},
                                                                               {1050, "1.05K"},
                                                                               {12'000, "12K"},
                                                                               {12'345, "12.3K"},
                                                                               {123'456, "123K"},
                                                                               {999'999, "999K"},
                                                                               {1'000'000, "1M"},
                                                                               {1'234'567, "1.23M"},
                                                                               {2'147'483'647, "2.14B"}})
        EXPECT_EQ(FormatAmount(amount), text);
}

TEST(TileCoinsTest, TellWhatChangesAndNeverRunOut) {
    foundation::TestApp app;
    CurrencyController& coins = app.world.System<CurrencyController>();
    std::vector<int> changes;
    coins.OnCurrencyChanged.Add([&](int difference) { changes.push_back(difference); });
    EXPECT_EQ(coins.Get(), CurrencyController::defaultAmount);
    coins.Add(20);
    EXPECT_FALSE(coins.Subtract(71));
    EXPECT_TRUE(coins.Subtract(70));
    EXPECT_EQ(coins.Get(), 0);
    EXPECT_EQ(changes, (std::vector{20, -70}));
}

TEST(TilePowerUpTest, AreRefusedAsLongAsThereAreNone) {
    foundation::TestApp app;
    PUController& powerUps = app.world.System<PUController>();
    engine::LogLines log;
    EXPECT_FALSE(powerUps.UsePowerUp(PUType::Undo));
    EXPECT_FALSE(powerUps.PurchasePowerUp(PUType::Hint));
    EXPECT_FALSE(powerUps.AddPowerUp(PUType::ExtraSlot, 3));
    EXPECT_EQ(log.Take(), (std::vector<std::string>{"[Power Ups]: Power up with type Undo isn't registered.",
                                                    "[Power Ups]: Power up with type Hint isn't registered.",
                                                    "[Power Ups]: Power up with type ExtraSlot isn't registered."}));
    EXPECT_EQ(app.world.System<CurrencyController>().Get(), CurrencyController::defaultAmount);
}

TEST(TilePowerUpTest, AreUsedUpOnlyWhenTheyHelpAndCostCoins) {
    foundation::TestApp app;
    PUController& powerUps = app.world.System<PUController>();
    bool helps = false;
    powerUps.Register(PUType::Undo,
                      {.defaultAmount = 1, .price = 30, .purchaseAmount = 2, .Activate = [&] { return helps; }});
    EXPECT_FALSE(powerUps.UsePowerUp(PUType::Undo));
    EXPECT_EQ(powerUps.AmountOf(PUType::Undo), 1);
    helps = true;
    EXPECT_TRUE(powerUps.UsePowerUp(PUType::Undo));
    EXPECT_FALSE(powerUps.UsePowerUp(PUType::Undo)) << "none is left";
    EXPECT_TRUE(powerUps.PurchasePowerUp(PUType::Undo));
    EXPECT_FALSE(powerUps.PurchasePowerUp(PUType::Undo)) << "too few coins";
    EXPECT_EQ(powerUps.AmountOf(PUType::Undo), 2);
}

}  // namespace
}  // namespace tilematch
