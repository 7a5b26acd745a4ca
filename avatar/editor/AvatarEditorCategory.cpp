#include "avatar/editor/AvatarEditorCategory.h"

#include <algorithm>

#include "avatar/editor/AvatarUnlockableOption.h"
#include "avatar/widgets/ProfileSounds.h"
#include "engine/core/World.h"
#include "engine/widgets/ScrollView.h"

namespace avatar {
using namespace engine;
using backend::Item;

void AvatarEditorCategory::OnCreate() {
    for (std::size_t style = 0; style < styles.size(); ++style)
        styles[style].tile->OnOptionSelect.Add(*this, [this, style] { Press(style, styles[style].shown); });
    for (std::size_t variant = 0; variant < colorDots.size(); ++variant)
        colorDots[variant]->OnOptionSelect.Add(*this, [this, variant] { Press(chosen_, variant); });
}

void AvatarEditorCategory::Press(std::size_t style, std::size_t variant) {
    Choose(style, variant);
    Play(GetWorld(), ProfileSound::OptionSelect);
    OnSelect.Raise(categoryType, styles[style].variants[variant].skin);
}

void AvatarEditorCategory::SelectOption(const std::string& skin) {
    for (std::size_t style = 0; style < styles.size(); ++style) {
        const auto& variants = styles[style].variants;
        const auto variant = std::ranges::find(variants, skin, &Style::Variant::skin);
        if (variant != variants.end()) return Choose(style, std::size_t(variant - variants.begin()));
    }
    styles[chosen_].tile->SetChosen(false);
    for (const Ref<AvatarEditorOption>& dot : colorDots) dot->GetObject().SetActive(false);
}

void AvatarEditorCategory::Choose(std::size_t style, std::size_t variant) {
    styles[chosen_].tile->SetChosen(false);
    ShowTile(styles[chosen_]);
    chosen_ = style;
    Style& now = styles[style];
    now.shown = variant;
    now.tile->SetChosen(true);
    ShowTile(now);
    ShowColors(now);
}

/// The tile stands for one of its colours: the chosen one, or else one that the child has.
void AvatarEditorCategory::ShowTile(Style& style) {
    const auto stateOf = [this](const Style::Variant& variant) { return StateOf(variant); };
    const auto best = std::ranges::max_element(style.variants, {}, stateOf);
    if (!style.tile->Chosen() && stateOf(*best) > stateOf(style.variants[style.shown]))
        style.shown = std::size_t(best - style.variants.begin());
    const Style::Variant& shown = style.variants[style.shown];
    style.tile->SetIcon(shown.icon);
    Lock(*style.tile, shown);
}

void AvatarEditorCategory::ShowColors(const Style& style) {
    for (std::size_t i = 0; i < colorDots.size(); ++i) {
        AvatarEditorOption& dot = *colorDots[i];
        const bool isThere = style.variants.size() > 1 && i < style.variants.size();
        dot.GetObject().SetActive(isThere);
        if (!isThere) continue;
        dot.SetColor(style.variants[i].color);
        dot.SetChosen(i == style.shown);
        Lock(dot, style.variants[i]);
    }
}

void AvatarEditorCategory::PopulateUnlockables(const OrderedMap<std::string, Ref<Item>>& items) {
    toEarn_ = items;
    for (Style& style : styles) ShowTile(style);
    if (styles[chosen_].tile->Chosen()) ShowColors(styles[chosen_]);
}

void AvatarEditorCategory::Lock(AvatarEditorOption& option, const Style::Variant& variant) {
    const Ref<Item>* item = toEarn_.TryGetValue(variant.skin);
    auto* unlockable = option.GetObject().Get<AvatarUnlockableOption>();
    if (!unlockable && !item) return;
    (unlockable ? *unlockable : AddUnlockable(option)).Initialize(item ? *item : Ref<Item>());
}

/// What needn't be earned is everybody's.
Item::State AvatarEditorCategory::StateOf(const Style::Variant& variant) const {
    const Ref<Item>* item = toEarn_.TryGetValue(variant.skin);
    return item && *item ? (*item)->ItemState() : Item::State::Claimed;
}

const std::string& AvatarEditorCategory::RandomOption() const {
    int left = 0;
    for (const Style& style : styles) left += int(style.variants.size());
    left = GetWorld().random.Whole(0, left);
    auto style = styles.begin();
    for (; left >= int(style->variants.size()); ++style) left -= int(style->variants.size());
    return style->variants[std::size_t(left)].skin;
}

void AvatarEditorCategory::ScrollToChosen() {
    const std::size_t last = styles.size() - 1;
    if (last > 0) shelf->ScrollTo({float(chosen_) / float(last), 0});
}

}  // namespace avatar
