#include "avatar/sprites/AvatarComponent.h"
#include "avatar/sprites/scenes/PictureAvatarScenes.h"
#include "engine/core/World.h"
#include "ui/Look.h"
#include "ui/Page.h"
#include "ui/Picture.h"

namespace avatar {
using namespace engine;
namespace {

/// Draws the record that was set in the scene.
class TestScene final : public Component {
public:
    Ref<AvatarComponent> avatar;
    AvatarInfo info;

private:
    void OnStart() override {
        avatar->SetAvatarInfo(info);
        avatar->SetRobot(1);
    }
};

Object& MakeRobot(Object& parent) {
    Object& robot = parent.Add("Robot");
    for (const char* part : {"boots", "ears", "body", "lid", "happy"})
        ui::Picture(robot, std::string("robots/pencils-") + part, {.position = {0, 110}});
    return robot;
}

}  // namespace

void BuildPictureAvatar(Scene& scene) {
    Object& page = ui::Page(scene, "PictureAvatar", Canvas::kLandscape);
    ui::Backdrop(page, true);
    TestScene& test = page.Add<TestScene>();
    test.avatar = AddAvatarComponent(page, 700);
    test.avatar->allRobotsByIndex = {MakeRobot};
    test.info.backgroundColor = ui::color::sun;
    test.info.skinTone = SkinTone::Dark;
    test.info.bodyType = BodyType::Athletic;
    test.info[AssetType::Hair] = "Hair/Curls_Dark";
    test.info[AssetType::Shirt] = "Top/[BODY]_Hoodie";
    test.info[AssetType::Shoes] = "Shoes/[WHEEL]Boots";
    test.info[AssetType::Hat] = "SmallItems/Cap";
    test.info[AssetType::Scarf] = "SmallItems/Scarf";
}

}  // namespace avatar
