#include "games/minigames/assembly/DnD_PrefabBehaviour.h"

#include "engine/core/Object.h"
#include "engine/show/Picture.h"

namespace minigames::DragAndDrop {
using namespace engine;
namespace {

constexpr Vec2 kShadow{-12, -26};  // the light comes from the upper right

}  // namespace

void DnD_PrefabBehaviour::SetMySprite(const Sprite& sprite, Vec2 size) {
    constexpr Vec2 kRim{42, 46};  // with the soft edge around it
    GetObject().Get<Picture>()->SetSprite(sprite);
    GetTransform().SetSize(size);
    for (const auto& behind : {rim, shadow}) behind->GetTransform().SetSize(size + kRim);
}

void DnD_PrefabBehaviour::SetPlace(Vec2 place) {
    GetTransform().SetPosition(place);
    rim->GetTransform().SetPosition(place);
    shadow->GetTransform().SetPosition(place + kShadow);
}

void DnD_PrefabBehaviour::SetLifted(bool lifted) { shadow->SetActive(lifted); }

}  // namespace minigames::DragAndDrop
