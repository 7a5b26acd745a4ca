#include "avatar/sprites/AvatarDataContainer.h"

#include <algorithm>

#include "avatar/sprites/AvatarResourcesManager.h"
#include "engine/data/Preferences.h"

namespace avatar {
using engine::Color, engine::Preferences;
namespace {

struct Picture {
    const char* key;
    std::string AvatarDataContainer::*name;
};
constexpr Picture kPictures[]{{"bodyType", &AvatarDataContainer::bodyType},
                              {"torso", &AvatarDataContainer::torso},
                              {"bottom", &AvatarDataContainer::bottom},
                              {"face", &AvatarDataContainer::face},
                              {"hair", &AvatarDataContainer::hair}};
struct Channel {
    const char* key;
    float Color::*part;
};
constexpr Channel kChannels[]{{"skinToneRed", &Color::r},
                              {"skinToneGreen", &Color::g},
                              {"skinToneBlue", &Color::b},
                              {"skinToneAlpha", &Color::a}};

BodyType BodyNamed(const std::string& name) {
    if (name == "Fat") return BodyType::Fat;
    if (name == "Tall") return BodyType::Tall;
    return name == "Buffed" ? BodyType::Athletic : BodyType::Normal;
}

}  // namespace

const std::vector<AvatarDataContainer::Face>& AvatarDataContainer::Faces() {
    static const std::vector<Face> kFaces{
        {"Happy", "avatar-icons/round-brown", "Eyes/Round_Brown", "Nose/ButtonNose", "Mouth/Smile"},
        {"Bright", "avatar-icons/lashes-blue", "Eyes/Lashes_Blue", "Nose/SmallNose", "Mouth/Grin"},
        {"Calm", "avatar-icons/almond-dark", "Eyes/Almond_Dark", "Nose/WideNose", "Mouth/SmallSmile"},
        {"Merry", "avatar-icons/round-green", "Eyes/Round_Green", "Nose/FreckledNose", "Mouth/ToothGap"},
        {"Cheeky", "avatar-icons/wink-brown", "Eyes/Wink_Brown", "Nose/RoundNose", "Mouth/Cheeky"},
        {"Dreamy", "avatar-icons/sparkle-violet", "Eyes/Sparkle_Violet", "Nose/ButtonNose", "Mouth/Laugh"}};
    return kFaces;
}

AvatarDataContainer AvatarDataContainer::Default(bool isFemale) {
    return {.isFemale = isFemale,
            .bodyType = "Normal",
            .torso = isFemale ? "Top/[BODY]_HeartTee" : "Top/[BODY]_StarTee",
            .bottom = "Bottom/[BODY]_Jeans",
            .face = isFemale ? "Bright" : "Happy",
            .hair = isFemale ? "Hair/Bob_Brown" : "Hair/Short_Brown"};
}

AvatarDataContainer AvatarDataContainer::Restore(const Preferences& preferences) {
    AvatarDataContainer data = Default(preferences.GetText("Gender") == "female");
    data.nickName = preferences.GetText("nickName");
    for (const auto& [key, name] : kPictures)
        if (const std::string saved = preferences.GetText(key); !saved.empty()) data.*name = saved;
    for (const auto& [key, part] : kChannels) data.skinTone.*part = preferences.GetFloat(key);
    return data;
}

void AvatarDataContainer::Save(Preferences& preferences) const {
    preferences.SetText("Gender", isFemale ? "female" : "male");
    preferences.SetText("nickName", nickName);
    for (const auto& [key, name] : kPictures) preferences.SetText(key, this->*name);
    for (const auto& [key, part] : kChannels) preferences.SetFloat(key, skinTone.*part);
}

AvatarInfo AvatarDataContainer::Info(const AvatarResourcesManager& resources) const {
    const auto known = std::ranges::find(Faces(), face, &Face::name);
    const Face& shown = known == Faces().end() ? Faces().front() : *known;
    AvatarInfo info;
    info.backgroundColor = Color::Hex(isFemale ? 0xffc9dc : 0xfff1c9);
    info.gender = isFemale ? Gender::Female : Gender::Male;
    info.skinTone = resources.ToneOf(skinTone);
    info.bodyType = BodyNamed(bodyType);
    info[AssetType::Shirt] = torso;
    info[AssetType::Pants] = bottom;
    info[AssetType::Hair] = hair;
    info[AssetType::Eyes] = shown.eyes;
    info[AssetType::Nose] = shown.nose;
    info[AssetType::Lips] = shown.lips;
    info[AssetType::Shoes] = "Shoes/[WHEEL]Sneakers";
    return info;
}

}  // namespace avatar
