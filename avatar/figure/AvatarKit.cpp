#include "avatar/figure/AvatarKit.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/skeleton/SkeletonData.h"

namespace avatar {
using namespace engine;
namespace {

SkeletalAvatarSkinPreset ReadPreset(const Json& table) {
    const Json &look = table.at("default"), &paint = table.at("paint");
    SkeletalAvatarSkinPreset preset{.SkinColor = look.at("Color")};
    for (const std::string category : table.at("layers"))
        preset.SkinsByCategory.push_back(
            {GetSkinType(category), look.at(category), std::find(paint.begin(), paint.end(), category) != paint.end()});
    return preset;
}

}  // namespace

AvatarLook ReadLook(const AvatarJson& saved) {
    AvatarLook look;
    for (const auto& [category, skin] : saved) look[GetSkinType(category)] = skin;
    return look;
}

AvatarJson WriteLook(const AvatarLook& look) {
    AvatarJson saved;
    for (const auto& [type, skin] : look) saved[NameOf(type)] = skin;
    return saved;
}

AvatarLook SkeletalAvatarSkinPreset::Look() const {
    AvatarLook look{{SkeletalAvatarSkinType::Color, SkinColor}};
    for (const SkeletalAvatarSkinCategory& category : SkinsByCategory) look[category.Type] = category.CurrentSkin;
    return look;
}

AvatarKit::AvatarKit(World& world) {
    const auto file = world.System<Files>().Read(world.System<Folders>().content / "avatar/avatar.json");
    const auto table = file ? ParseJson(*file) : std::nullopt;
    try {
        if (!table) throw std::invalid_argument("no JSON");
        defaultPreset = ReadPreset(*table);
        for (const auto& [name, color] : table->at("colors").items()) skinColors[name] = ReadColor(color);
        for (const auto& [type, icons] : table->at("options").items())
            for (const auto& [skin, icon] : icons.items()) options[GetSkinType(type)][skin] = icon;
        skeleton = SkeletonData::Read(*table);
    } catch (const std::exception& mistake) {
        LogError("The table of avatars can't be read: " + std::string(mistake.what()));
    }
}

}  // namespace avatar
