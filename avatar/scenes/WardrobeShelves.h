#pragma once

#include <vector>

#include "engine/core/Living.h"

namespace engine {
class Object;
}

namespace avatar {

class AvatarEditorTab;

/// The signs at the side, and for each the shelves that it opens in the card.
std::vector<engine::Ref<AvatarEditorTab>> AddWardrobeShelves(engine::Object& signs, engine::Object& card);

}  // namespace avatar
