#include "hub/stations/Station.h"

#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "hub/stations/SkinCycle.h"

namespace hub {

void Station::OnEnable() {
    if (skins.size() > 1) {
        auto& preferences = GetWorld().System<engine::Preferences>();
        SkinCycle cycle(preferences.GetText(stationID), int(skins.size()));
        currentSkinIndex_ = cycle.Next(currentSkinIndex_, GetWorld().random);
        preferences.SetText(stationID, cycle.Save());
    }
    for (const auto& skin : skins) skin->SetActive(skin == skins[std::size_t(currentSkinIndex_)]);
}

}  // namespace hub
