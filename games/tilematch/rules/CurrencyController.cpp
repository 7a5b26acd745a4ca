#include "games/tilematch/rules/CurrencyController.h"

#include <algorithm>

#include "games/tilematch/save/SaveController.h"

namespace tilematch {
namespace {

constexpr char kCoins[] = "currency:0";
constexpr int kMost = 999'999;

}  // namespace

int CurrencyController::Get() const { return std::clamp(saves_.GetSaveObject<CurrencySave>(kCoins).amount, 0, kMost); }

void CurrencyController::Add(int amount) {
    saves_.GetSaveObject<CurrencySave>(kCoins).amount = std::min(Get() + amount, kMost);
    saves_.MarkAsSaveIsRequired();
    saves_.Save();
}

bool CurrencyController::Buy(int price) {
    if (Get() < price) return false;
    Add(-price);
    return true;
}

}  // namespace tilematch
