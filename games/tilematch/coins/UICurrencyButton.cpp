#include "games/tilematch/coins/UICurrencyButton.h"

#include "engine/core/World.h"
#include "games/tilematch/coins/CurrencyController.h"
#include "games/tilematch/coins/CurrencyHelper.h"
#include "ui/Buttons.h"

namespace tilematch {
using namespace engine;

void UICurrencyButton::OnCreate() { button->onClick.Add(*this, &UICurrencyButton::OnButtonClicked); }

void UICurrencyButton::OnEnable() {
    GetWorld().System<CurrencyController>().OnCurrencyChanged.Add(*this, [this](int) { UpdateVisuals(); });
    UpdateVisuals();
}

void UICurrencyButton::OnDisable() { GetWorld().System<CurrencyController>().OnCurrencyChanged.RemoveOf(*this); }

void UICurrencyButton::OnButtonClicked() {
    if (GetWorld().System<CurrencyController>().Subtract(currentPrice)) Purchased.Raise();
}

void UICurrencyButton::UpdateVisuals() {
    button->SetInteractable(GetWorld().System<CurrencyController>().HasAmount(currentPrice));
}

UICurrencyButton& AddCurrencyButton(Object& parent, const std::string& name, int price,
                                    std::function<void()> onPurchased) {
    BuildScope building(parent.GetWorld());
    Button& button =
        ui::SmallButton(parent, {.name = name, .text = FormatAmount(price), .icon = "map/coin", .tone = ui::tone::sun});
    UICurrencyButton& offer = button.GetObject().Add<UICurrencyButton>();
    offer.button = button;
    offer.currentPrice = price;
    offer.Purchased.Bind(std::move(onPurchased));
    return offer;
}

}  // namespace tilematch
