#pragma once

#include <memory>
#include <string>
#include <vector>

#include "avatar/figure/AvatarBody.h"
#include "engine/data/OrderedMap.h"
#include "engine/math/Geometry.h"

namespace engine {
class World;
struct SkeletonData;
}  // namespace engine

namespace avatar {

/// A skin, with placeholders, for each part of a child.
using AvatarLook = engine::OrderedMap<SkeletalAvatarSkinType, std::string>;
/// The same as it is saved: "Top" and "Top/[BODY]_Hoodie".
using AvatarJson = engine::OrderedMap<std::string, std::string>;

AvatarLook ReadLook(const AvatarJson& saved);
AvatarJson WriteLook(const AvatarLook& look);

struct SkeletalAvatarSkinCategory {
    SkeletalAvatarSkinType Type = SkeletalAvatarSkinType::NONE;
    std::string CurrentSkin;   // with placeholders
    bool IsPaintable = false;  // takes the colour of the skin
};

/// A whole look. Categories that come later are put on over the earlier ones.
struct SkeletalAvatarSkinPreset {
    std::string SkinColor;
    std::vector<SkeletalAvatarSkinCategory> SkinsByCategory;

    AvatarLook Look() const;
};

/// All that a child can look like, from content/avatar/avatar.json: world.System<AvatarKit>().
class AvatarKit final {
public:
    using Options = engine::OrderedMap<std::string, std::string>;  // skins and their icons

    explicit AvatarKit(engine::World& world);

    std::shared_ptr<const engine::SkeletonData> skeleton;  // none when the table can't be read
    SkeletalAvatarSkinPreset defaultPreset;
    engine::OrderedMap<std::string, engine::Color> skinColors;
    engine::OrderedMap<SkeletalAvatarSkinType, Options> options;  // what a child may choose
};

}  // namespace avatar
