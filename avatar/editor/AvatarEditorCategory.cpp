#include "avatar/editor/AvatarEditorCategory.h"

#include <algorithm>

#include "avatar/editor/AvatarUnlockableOption.h"
#include "avatar/widgets/ProfileSounds.h"
#include "engine/core/World.h"
#include "engine/widgets/ScrollView.h"

namespace avatar {
using namespace engine;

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
    chosen_ = style;
    Style& now = styles[style];
    now.shown = variant;
    now.tile->SetChosen(true);
    now.tile->SetIcon(now.variants[variant].icon);
    for (std::size_t i = 0; i < colorDots.size(); ++i) {
        AvatarEditorOption& dot = *colorDots[i];
        const bool isThere = now.variants.size() > 1 && i < now.variants.size();
        dot.GetObject().SetActive(isThere);
        if (!isThere) continue;
        dot.SetColor(now.variants[i].color);
        dot.SetChosen(i == variant);
    }
}

void AvatarEditorCategory::PopulateUnlockables(const OrderedMap<std::string, Ref<backend::Item>>& items) {
    for (const Style& style : styles)
        for (const Style::Variant& variant : style.variants) {
            const Ref<backend::Item>* item = items.TryGetValue(variant.skin);
            if (!item) continue;
            auto* option = style.tile->GetObject().Get<AvatarUnlockableOption>();
            (option ? *option : AddUnlockable(*style.tile)).Initialize(**item);
        }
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
