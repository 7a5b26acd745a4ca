#include "foundation/settings/RegionListener.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/show/Picture.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/settings/GlobalSettings.h"

namespace foundation {

void RegionListener::OnCreate() {
    if (GlobalSettings::Current().SettingsAcquired) return CheckRegion();
    Extensions::WaitUntilPredicate(
        *this, [] { return GlobalSettings::Current().SettingsAcquired; }, [this] { CheckRegion(); });
}

void RegionListener::CheckRegion() const {
    const auto own = std::ranges::find(EventsByRegion, GlobalSettings::Current().Region, &Pair<std::string, Action>::a);
    if (own != EventsByRegion.end()) Extensions::SelfInvoke(own->b);
    Extensions::SelfInvoke(OnDefault);
}

void SetSpriteForRegion(engine::Picture& image, const ByRegion<std::string>& spritesByRegion) {
    image.GetObject().Add<RegionListener>([&](RegionListener& listener) {
        for (const auto& [region, sprite] : spritesByRegion)
            listener.EventsByRegion.push_back({region, [&image, picture = sprite] { image.SetSprite(picture); }});
    });
}

}  // namespace foundation
