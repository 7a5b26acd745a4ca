#include "avatar/items/Decorations.h"

#include <algorithm>

#include "backend/progress/DataService.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "ui/Labels.h"

namespace avatar {
using namespace engine;

bool IsKnown(World& world, const std::string& id, backend::Item::Type type) {
    if (id.empty() || id == kNoSticker) return false;
    const auto& items = world.System<backend::DataService>().data.Items;
    const bool known =
        std::ranges::any_of(items, [&](const auto& item) { return item.ID == id && item.ItemType == type; });
    if (!known) LogWarning("A child has chosen a " + std::string(backend::Item::Name(type)) + " that there isn't");
    return known;
}

void StickerVisuals::SetVisuals(const std::string& sticker) {
    const bool known = IsKnown(GetWorld(), sticker, backend::Item::Type::sticker);
    stickerImage->GetObject().SetActive(known);
    if (known) stickerImage->SetSprite("rewards/" + sticker);
    if (gap) gap->SetActive(!known);
}

void TitleVisuals::SetVisuals(const std::string& title) {
    const bool known = IsKnown(GetWorld(), title, backend::Item::Type::title);
    text->GetObject().SetActive(known);
    if (known) ui::SetText(*text, "Title." + title);
    if (icon) icon->GetObject().SetActive(known);
    if (icon && known) icon->SetSprite("rewards/" + title);
    if (notSelected) notSelected->SetActive(!known);
}

}  // namespace avatar
