#include "games/tilematch/powerups/PUController.h"

#include <string>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "games/tilematch/coins/CurrencyController.h"
#include "games/tilematch/save/SaveController.h"

namespace tilematch {
namespace {

std::string NameOf(PUType type) {
    constexpr const char* kNames[]{"Undo", "Shuffle", "Hint", "ExtraSlot"};
    return kNames[std::size_t(type)];
}

}  // namespace

void PUController::Register(PUType type, PUSettings settings) {
    if (Save(type).Amount < 0) Save(type).Amount = settings.defaultAmount;
    powerUpsLink_[type] = std::move(settings);
}

bool PUController::UsePowerUp(PUType type) {
    const PUSettings* powerUp = Find(type);
    if (!powerUp || AmountOf(type) == 0 || !powerUp->Activate()) return false;
    SetAmount(type, AmountOf(type) - 1);
    return true;
}

bool PUController::PurchasePowerUp(PUType type) {
    const PUSettings* powerUp = Find(type);
    if (!powerUp || !world_.System<CurrencyController>().Subtract(powerUp->price)) return false;
    SetAmount(type, AmountOf(type) + powerUp->purchaseAmount);
    return true;
}

bool PUController::AddPowerUp(PUType type, int amount) {
    if (!Find(type)) return false;
    SetAmount(type, AmountOf(type) + amount);
    return true;
}

int PUController::AmountOf(PUType type) const { return powerUpsLink_.contains(type) ? Save(type).Amount : 0; }

const PUSettings* PUController::Find(PUType type) const {
    const auto found = powerUpsLink_.find(type);
    if (found != powerUpsLink_.end()) return &found->second;
    engine::LogWarning("[Power Ups]: Power up with type " + NameOf(type) + " isn't registered.");
    return nullptr;
}

void PUController::SetAmount(PUType type, int amount) {
    Save(type).Amount = amount;
    world_.System<SaveController>().MarkAsSaveIsRequired();
}

PUSave& PUController::Save(PUType type) const {
    return world_.System<SaveController>().GetSaveObject<PUSave>("powerUp_" + NameOf(type));
}

}  // namespace tilematch
