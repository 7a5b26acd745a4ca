#include "avatar/sprites/AvatarComponent.h"

#include "avatar/figure/Figure.h"
#include "avatar/sprites/AvatarResourcesManager.h"
#include "engine/core/World.h"
#include "engine/show/Graphic.h"
#include "engine/skeleton/SkeletonData.h"
#include "foundation/log/Logger.h"
#include "ui/Look.h"
#include "ui/Picture.h"

namespace avatar {
using namespace engine;
namespace {

/// It shares its place in the wardrobe with the hat, but not on the child.
void PutOnScarf(SkeletalAvatarController& avatar, const std::string& scarf) {
    Skeleton& skeleton = *avatar.skeleton;
    const SkeletonSkin* pictures = skeleton.Data()->skins.TryGetValue(ReplaceBodyPlaceholder(scarf, avatar.Body()));
    if (!pictures) return;
    SkeletonSkin skin = skeleton.Skin();
    skin.Add(*pictures);
    skeleton.SetSkin(std::move(skin), avatar.GetAvatarJSON().At("Body"));
}

}  // namespace

Vec2 ShapeOf(BodyType type) {
    if (type == BodyType::Tall) return {0.94f, 1.1f};
    return type == BodyType::Athletic ? Vec2{1.12f, 1.02f} : Vec2{1, 1};
}

AvatarInfo AvatarComponent::GetDefaultAvatar() {
    AvatarInfo info;
    info.backgroundColor = ui::color::cream;
    info.skinTone = SkinTone::MedLight;
    info.bodyType = BodyType::Normal;
    info[AssetType::Hair] = "Hair/Short_Brown";
    info[AssetType::Shoes] = "Shoes/[WHEEL]Sneakers";
    return info;
}

void AvatarComponent::SetAvatarInfo(const AvatarInfo& info) {
    SetAvatarFromNewData(info.IsValid() ? info : GetDefaultAvatar());
}

void AvatarComponent::SetAvatarFromNewData(const AvatarInfo& info) {
    info_ = info;
    SkeletalAvatarController& avatar = *figure->avatar;
    if (!avatar.skeleton->Data()) return;  // the wardrobe can't be read
    avatar.LoadAvatar(GetWorld().System<AvatarResourcesManager>().LookOf(info_));
    if (const auto& scarf = info_[AssetType::Scarf]) PutOnScarf(avatar, *scarf);
    const Vec2 shape = ShapeOf(info_.bodyType);
    figure->GetTransform().SetScale(GetTransform().RightToLeft() ? Vec2{-shape.x, shape.y} : shape);
    backgroundImage->SetColor(info_.backgroundColor);
}

void AvatarComponent::SetRobot(int number) {
    if (currentRobot_) currentRobot_->Destroy();
    currentRobot_ = nullptr;
    if (number == 0) return;
    if (number < 0 || std::size_t(number) > allRobotsByIndex.size())
        return foundation::Logger::LogError("avatar::AvatarComponent",
                                            "No robot has the number " + std::to_string(number));
    BuildScope building(GetWorld());
    currentRobot_ = allRobotsByIndex[std::size_t(number - 1)](*robotPlace);
}

AvatarComponent& AddAvatarComponent(Object& parent, float height) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add("Avatar");
    AvatarComponent& avatar = object.Add<AvatarComponent>();
    avatar.backgroundImage = ui::Picture(object, "ui/circle", {.name = "Background", .width = height * 1.2f});
    Object& floor = object.Add("Floor");
    floor.GetTransform().SetPosition({0, -height / 2});
    avatar.figure = AddFigure(floor, height);
    avatar.robotPlace = floor.Add("Robot");
    avatar.robotPlace->GetTransform().SetPosition({-height / 2, 0});
    return avatar;
}

}  // namespace avatar
