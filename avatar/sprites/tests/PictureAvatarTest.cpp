#include <gtest/gtest.h>

#include "avatar/figure/Figure.h"
#include "avatar/sprites/AvatarDataContainer.h"
#include "avatar/sprites/AvatarResourcesManager.h"
#include "avatar/sprites/NewAvatarGameManager.h"
#include "avatar/sprites/scenes/PictureAvatarScenes.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "foundation/tests/PlayedApp.h"

namespace avatar {
namespace {

using engine::Color, engine::Json;

TEST(AvatarInfoTest, ReadsWhatWasSavedAndKeepsTheRest) {
    const auto background = [](const char* text) {
        return AvatarInfo::FromDict({{"backgroundColor", text}}).backgroundColor;
    };
    EXPECT_EQ(background("ff8800"), Color::Hex(0xff8800));
    EXPECT_EQ(background("ff880040"), Color::Hex(0xff8800)) << "nothing shines through";
    EXPECT_EQ(background("f80"), Color::Hex(0xff8800));
    EXPECT_EQ(background("orange").a, 1);
    for (const auto& [text, gender] :
         {std::pair{"Female", Gender::Female}, {"1", Gender::Female}, {"female", Gender::Male}})
        EXPECT_EQ(AvatarInfo::FromDict({{"gender", text}}).gender, gender) << text;

    const AvatarInfo nothing = AvatarInfo::FromDict(Json::object());
    EXPECT_EQ(nothing, AvatarInfo());
    EXPECT_FALSE(nothing.IsValid());
    EXPECT_EQ(AvatarInfo::FromDict({{"hatID", 7}, {"skinTone", 3}}), nothing);
}

TEST(AvatarInfoTest, IsWrittenAsItIsRead) {
    AvatarInfo info = AvatarComponent::GetDefaultAvatar();
    info.backgroundColor = Color::Hex(0x0a0b0c);
    info[AssetType::Hat] = "";
    const Json saved = info.AvatarToDict();
    EXPECT_EQ(saved.begin().key(), "bodyID");
    EXPECT_TRUE(saved["bodyID"].is_null());
    EXPECT_EQ(saved["backgroundColor"], "0A0B0C");
    EXPECT_EQ(AvatarInfo::FromDict(saved), info);
}

TEST(AvatarInfoTest, NobodyIsWithoutClothes) {
    AvatarInfo info = AvatarComponent::GetDefaultAvatar();
    EXPECT_TRUE(info.IsValid());
    info[AssetType::Hat] = "";
    EXPECT_TRUE(info.IsValid());
    info[AssetType::Pants] = "";
    EXPECT_FALSE(info.IsValid());
}

class PictureAvatarTest : public testing::Test {
protected:
    template <class T>
    T& Find() {
        return *world.Find<T>();
    }
    std::string Wears(const char* part) { return Find<Figure>().avatar->GetAvatarJSON().At(part); }

    foundation::PlayedApp played;
    engine::World& world = played.app.world;
};

TEST_F(PictureAvatarTest, ClothesAreCutForABody) {
    world.Build("PartBuilder", BuildPartBuilder);
    played.Wait(0.5);
    auto& manager = Find<NewAvatarGameManager>();
    manager.SetAsset(AssetType::Hat, "SmallItems/Crown");
    manager.SetAsset(AssetType::Shirt, "Top/[BODY]_Hoodie");
    EXPECT_EQ(Wears("SmallItems"), "SmallItems/Crown");
    manager.SetBody(Gender::Female, BodyType::Wheelchair);
    EXPECT_EQ(Wears("Body"), "BODY Wheelchair");
    EXPECT_EQ(Wears("SmallItems"), "Empty");
    EXPECT_EQ(Wears("Top"), "Top/[BODY]_HeartTee");

    manager.RandomOutfit();
    manager.TakeOff(AssetType::Hair);
    manager.TakeOff(AssetType::Pants);
    EXPECT_EQ(Wears("Hair"), "Empty");
    EXPECT_EQ(Wears("Bottom"), "Bottom/[BODY]_Jeans");
    EXPECT_NE(Wears("SmallItems"), "Empty");
    EXPECT_TRUE(manager.CurrentAvatarInfo().IsValid());
}

TEST_F(PictureAvatarTest, TheDeviceRemembersASimpleAvatar) {
    auto& preferences = world.System<engine::Preferences>();
    EXPECT_EQ(AvatarDataContainer::Restore(preferences), AvatarDataContainer::Default(false));
    preferences.SetFloat("skinToneRed", 0.4f);
    EXPECT_EQ(world.System<AvatarResourcesManager>().ToneOf(AvatarDataContainer::Restore(preferences).skinTone),
              SkinTone::Darkest);

    world.Build("SimpleBuilder", BuildSimpleBuilder);
    played.Wait(0.5);
    played.Tap("Colors");
    played.Wait(1);
    const engine::Vec2 girl = played.screen.Middle("Option") + engine::Vec2{120, 0};
    played.touches.Press(0, girl);
    played.touches.Release(0, girl);
    played.Tap("Save");
    EXPECT_FALSE(played.screen.Sees("Save"));
    EXPECT_TRUE(AvatarDataContainer::Restore(preferences).isFemale);
    played.Tap("Menu");
    EXPECT_TRUE(played.screen.Sees("Save"));
}

}  // namespace
}  // namespace avatar
