#include "avatar/figure/SkeletalAvatarController.h"

#include "engine/core/World.h"
#include "foundation/log/Logger.h"

namespace avatar {
using namespace engine;
using Type = SkeletalAvatarSkinType;
namespace {

SkeletalAvatarController::Build BuildOf(const SkeletalAvatarSkinPreset& preset) {
    SkeletalAvatarController::Build build{{Type::Color, preset.SkinColor}};
    for (const SkeletalAvatarSkinCategory& category : preset.SkinsByCategory)
        build[category.Type] = category.CurrentSkin;
    return build;
}

/// Up to the torso; what comes after it are clothes.
SkeletonSkin Painted(SkeletonSkin skin, int torso, const Color& color) {
    for (SkeletonPicture& picture : skin.pictures) {
        picture.tint = color;
        if (picture.slot == torso) break;
    }
    return skin;
}

}  // namespace

void SkeletalAvatarController::LoadAvatar(const AvatarJson& looks) {
    if (looks.Empty()) return LoadAvatar(BuildOf(GetWorld().System<AvatarKit>().defaultPreset));
    Build build;
    for (const auto& [category, skin] : looks) build[GetSkinType(category)] = skin;
    LoadAvatar(build);
}

void SkeletalAvatarController::LoadAvatar(const Build& build) {
    const AvatarKit& kit = GetWorld().System<AvatarKit>();
    if (!kit.skeleton) return;
    const std::string *body = build.TryGetValue(Type::Body), *color = build.TryGetValue(Type::Color);
    if (!body) foundation::Logger::LogError(this, "Avatar skin does not contain a body!");
    if (body && !color) foundation::Logger::LogError(this, "Avatar skin does not contain a skin color!");
    if (!body || !color) {
        if (build_.Empty()) LoadAvatar(BuildOf(kit.defaultPreset));  // nobody is invisible
        return;
    }
    build_ = build;
    body_ = GetBodyFromSkinName(*body);
    const Color* known = kit.skinColors.TryGetValue(*color);
    if (!known && skinColor_ == Color{}) known = kit.skinColors.TryGetValue(kit.defaultPreset.SkinColor);
    if (known) skinColor_ = *known;

    SkeletonSkin whole;
    const int torso = kit.skeleton->FindSlot("TORSO");
    for (const SkeletalAvatarSkinCategory& category : kit.defaultPreset.SkinsByCategory) {
        const std::string* choice = build.TryGetValue(category.Type);
        if (!choice) continue;
        const SkeletonSkin* skin =
            kit.skeleton->skins.TryGetValue(ReplaceBodyPlaceholder(WithPlaceholders(category.Type, *choice), body_));
        if (skin) whole.Add(category.IsPaintable ? Painted(*skin, torso, skinColor_) : *skin);
    }
    skeleton->SetSkin(whole, *body);
    skeleton->SetSlotColor("HEAD", skinColor_);
}

AvatarJson SkeletalAvatarController::GetAvatarJSON() const {
    AvatarJson looks;
    for (const auto& [type, skin] : build_) looks[NameOf(type)] = skin;
    return looks;
}

}  // namespace avatar
