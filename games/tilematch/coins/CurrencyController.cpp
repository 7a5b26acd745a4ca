#include "games/tilematch/coins/CurrencyController.h"

#include <algorithm>

#include "engine/core/World.h"
#include "games/tilematch/save/SaveController.h"

namespace tilematch {

namespace {
constexpr int kMost = 999'999'999;
}

CurrencyController::CurrencyController(engine::World& world)
    : saves_(world.System<SaveController>()), save_(saves_.GetSaveObject<CurrencySave>("currency:0")) {
    if (save_.amount < 0) save_.amount = defaultAmount;
    save_.amount = std::min(save_.amount, kMost);
}

void CurrencyController::Add(int amount) {
    const int before = save_.amount;
    save_.amount = std::min(before, kMost - amount) + amount;
    saves_.MarkAsSaveIsRequired();
    OnCurrencyChanged.Raise(save_.amount - before);
}

bool CurrencyController::Subtract(int amount) {
    if (!HasAmount(amount)) return false;
    Add(-amount);
    return true;
}

}  // namespace tilematch
