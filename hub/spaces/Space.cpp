#include "hub/spaces/Space.h"

#include "backend/progress/PlayerDataController.h"
#include "engine/core/World.h"
#include "engine/sound/SoundMixer.h"
#include "hub/doors/Door.h"
#include "hub/layers/DynamicLayerSorter.h"
#include "hub/layers/SpriteGroup.h"
#include "hub/player/PlayerMovement.h"
#include "hub/spaces/SpaceSoundObject.h"
#include "hub/stations/UnlockableExtra.h"

namespace hub {
using namespace engine;

void Space::OnCreate() {
    doors_ = GetObject().GetAllInChildren<Door>(true);
    spacesClickables_ = GetObject().GetAllInChildren<ISpacesClickable>(true);
    spaceSounds_ = GetObject().GetAllInChildren<SpaceSoundObject>(true);
    extras_ = GetObject().GetAllInChildren<UnlockableExtra>(true);
    for (Door* door : doors_)
        door->OnDoorOpenClick.Add(*this, [this](Door& opened) { OnSpaceDoorOpenClick.Raise(opened, InfoFor(opened)); });
}

void Space::SetPlayer(PlayerMovement& player) {
    player_ = player;
    player.SetStraightLine(PlayerInStraightLine);
    SetInitialPlayerPosition();
    SortScenery();
    for (Door* door : doors_) door->Player = player.GetObject();
    for (SpaceSoundObject* sound : spaceSounds_) sound->player = player.GetObject();

    const backend::ItemBank& items = GetWorld().System<backend::PlayerDataController>().items;
    for (UnlockableExtra* extra : extras_) extra->SetItem(items.TryGetItem(extra->itemID));

    sorters_.clear();
    for (DynamicLayerSorter* sorter : GetObject().Parent()->GetAllInChildren<DynamicLayerSorter>()) {
        sorter->SetStaticLayerEnabled(staticSorterLayer.has_value(), staticSorterLayer.value_or(0));
        sorter->UpdateLayerOrderBoundries(floor.Top(), floor.y, NumberOfPlayerOrderingLayers);
        sorter->UpdateSortingLayer();
        sorters_.push_back(*sorter);
    }
}

void Space::SetInitialPlayerPosition() {
    const Place start{playerAnchor, facesLeft};
    const Place last = lastPlace_.value_or(start);
    player_->SetPlayerPosition(restartPlayerPosition ? start.position : last.position);
    player_->SetFacing(restartPlayerFacing ? start.facesLeft : last.facesLeft);
    lastPlace_ = last;
}

void Space::SortScenery() const {
    if (!floorObjects) return;
    const DrawBands bands = DrawBands::ForScenery(floor.Top(), floor.y, NumberOfPlayerOrderingLayers);
    for (SpriteGroup* group : floorObjects->GetAllInChildren<SpriteGroup>())
        group->SetOrderingLayer(bands.At(group->Bounds().x));
}

void Space::OnFixedStep() {
    for (const auto& sorter : sorters_)
        if (sorter) sorter->UpdateSortingLayer();
}

void Space::OnEnable() {
    if (panel) panel->SetActive(true);
}

void Space::OnDisable() {
    if (panel) panel->SetActive(false);
    if (player_) lastPlace_ = {player_->PlayerPosition(), player_->FacesLeft()};
}

void Space::SetAsInteractive(bool active, bool soundOn) {
    for (ISpacesClickable* clickable : spacesClickables_) clickable->SetState(active);
    constexpr double kSoon = 0.05;  // seconds, in which all of the music is told
    const double begin = GetWorld().System<SoundMixer>().DeviceTime() + kSoon;
    for (SpaceSoundObject* sound : spaceSounds_) soundOn ? sound->PlayAt(begin) : sound->Stop();
}

}  // namespace hub
