#include "avatar/figure/Figure.h"

#include "backend/records/ChildProfile.h"
#include "engine/core/World.h"
#include "ui/Picture.h"

namespace avatar {
using namespace engine;

void Figure::Show(const backend::ChildProfile& child) { Show(child.avatar); }

void Figure::Show(const AvatarJson& looks) { avatar->LoadAvatar(looks); }

Figure& AddFigure(Object& parent, float height) {
    World& world = parent.GetWorld();
    BuildScope building(world);
    Object& object = parent.Add("Child");
    object.GetTransform().SetAnchor({0.5f, 0}).SetPivot({0.5f, 0}).SetSize({height * 0.4f, height});
    ui::Picture(object, "ui/foot-shadow", {.anchor = {0.5f, 0}, .width = height * 0.5f});

    Object& body = object.Add("Body");
    body.GetTransform().Stretch();
    Skeleton& skeleton = body.Add<Skeleton>();
    skeleton.touchable = false;
    skeleton.SetData(world.System<AvatarKit>().skeleton);
    skeleton.Play("Idle", world.random.Between(0, 2));  // or all children would blink at once
    SkeletalAvatarController& avatar = body.Add<SkeletalAvatarController>();
    avatar.skeleton = skeleton;

    Figure& figure = object.Add<Figure>();
    figure.avatar = avatar;
    return figure;
}

}  // namespace avatar
