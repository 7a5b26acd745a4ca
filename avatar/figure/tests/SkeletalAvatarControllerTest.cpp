#include "avatar/figure/SkeletalAvatarController.h"

#include <algorithm>

#include "avatar/figure/Figure.h"
#include "engine/core/tests/LogLines.h"
#include "engine/draw/Pictures.h"
#include "engine/skeleton/SkeletonData.h"
#include "foundation/tests/PlayedApp.h"

namespace avatar {
namespace {

using Type = SkeletalAvatarSkinType;

class SkeletalAvatarControllerTest : public testing::Test {
protected:
    bool Wears(const std::string& picture) const {
        const auto& pictures = avatar.skeleton->Skin().pictures;
        return std::ranges::find(pictures, picture, &engine::SkeletonPicture::name) != pictures.end();
    }

    foundation::PlayedApp played;
    engine::World& world = played.app.world;
    const AvatarKit& kit = world.System<AvatarKit>();
    SkeletalAvatarController& avatar = *AddFigure(world.ActiveScene().Add("Place"), 500).avatar;
};

/// Every choice of the wardrobe, on every body, has its skin, its pictures and its icon.
TEST_F(SkeletalAvatarControllerTest, TheWholeWardrobeIsThere) {
    for (const char* atlas : {"avatar", "avatar-hair", "avatar-icons", "avatar-icons-hair"})
        played.app.pictures.Keep(atlas);
    engine::LogLines log;
    for (const auto& [type, options] : kit.options)
        for (const auto& [skin, icon] : options) {
            played.app.pictures.Get(icon);
            for (const AvatarBody body : {AvatarBody::Slim, AvatarBody::Big, AvatarBody::Wheelchair}) {
                const bool isNothing = skin == "Empty" || type == Type::Color;
                EXPECT_NE(isNothing, kit.skeleton->skins.ContainsKey(ReplaceBodyPlaceholder(skin, body))) << skin;
            }
        }
    for (const auto& [skin, pictures] : kit.skeleton->skins)
        for (const auto& picture : pictures.pictures)
            if (!picture.name.empty()) played.app.pictures.Get(picture.name);
    EXPECT_EQ(log.Take(), std::vector<std::string>{});
}

TEST_F(SkeletalAvatarControllerTest, OneChoiceFitsEveryBody) {
    struct Case {
        Type type;
        std::string saved, kept, onWheels;
    };
    for (const auto& [type, saved, kept, onWheels] : std::vector<Case>{
             {Type::Top, "Top/SLIM_Tee", "Top/[BODY]_Tee", "Top/WHEELCHAIR_Tee"},
             {Type::Top, "Top/[BODY]_Tee", "Top/[BODY]_Tee", "Top/WHEELCHAIR_Tee"},
             {Type::Shoes, "Shoes/WHEELCHAIR_Boots", "Shoes/[WHEEL]Boots", "Shoes/WHEELCHAIR_Boots"},
             {Type::Shoes, "Shoes/Boots", "Shoes/[WHEEL]Boots", "Shoes/WHEELCHAIR_Boots"},
             {Type::Shoes, "Shoes/[WHEEL][WHEEL]Boots", "Shoes/[WHEEL]Boots", "Shoes/WHEELCHAIR_Boots"},
             {Type::Body, "BODY Wheelchair", "BODY Wheelchair", "BODY Wheelchair"},
             {Type::Glasses, "Empty", "Empty", "Empty"},
         }) {
        EXPECT_EQ(WithPlaceholders(type, saved), kept);
        EXPECT_EQ(ReplaceBodyPlaceholder(kept, AvatarBody::Wheelchair), onWheels);
    }
    EXPECT_EQ(ReplaceBodyPlaceholder("Top/[BODY]_Tee", AvatarBody::Big), "Top/BIG_Tee");
    EXPECT_EQ(ReplaceBodyPlaceholder("Shoes/[WHEEL]Boots", AvatarBody::Big), "Shoes/Boots");
}

TEST_F(SkeletalAvatarControllerTest, BeginsAsEverybodyAndKeepsWhatItWasGiven) {
    avatar.LoadAvatar(AvatarJson{});
    EXPECT_EQ(avatar.GetAvatarJSON().Keys().front(), "Color");
    EXPECT_TRUE(Wears("avatar/star-tee"));

    const AvatarJson looks{{"Body", "BODY Wheelchair"}, {"Color", "Skin10"}, {"Shoes", "Shoes/[WHEEL][WHEEL]Boots"}};
    avatar.LoadAvatar(looks);
    EXPECT_EQ(avatar.GetAvatarJSON(), looks);
    EXPECT_EQ(avatar.Body(), AvatarBody::Wheelchair);
    EXPECT_TRUE(Wears("avatar/boots")) << "though an older version saved them wrongly";
    EXPECT_FALSE(Wears("avatar/star-tee"));
}

TEST_F(SkeletalAvatarControllerTest, SomeLooksAreSavedWithNumbers) {
    for (const auto& [key, type] : {std::pair{"4", Type::Mouth},
                                    {"0", Type::Body},
                                    {"10", Type::Color},
                                    {"mouth", Type::Mouth},
                                    {"11", Type::NONE},
                                    {"12", Type::NONE},
                                    {"-1", Type::NONE},
                                    {"4x", Type::NONE},
                                    {"", Type::NONE}})
        EXPECT_EQ(GetSkinType(key), type) << key;
}

TEST_F(SkeletalAvatarControllerTest, HalfALookChangesNothing) {
    avatar.LoadAvatar(AvatarJson{{"Top", "Top/[BODY]_Hoodie"}});
    EXPECT_TRUE(Wears("avatar/star-tee")) << "nobody is invisible";
    avatar.LoadAvatar(AvatarJson{{"body", "BODY Big"}, {"color", "Skin02"}, {"TOP", "Top/BIG_Hoodie"}});
    EXPECT_TRUE(Wears("avatar/hoodie-big"));
    engine::LogLines log;
    avatar.LoadAvatar(AvatarJson{{"Body", "BODY Slim"}});
    EXPECT_TRUE(Wears("avatar/hoodie-big"));
    EXPECT_EQ(log.Take().size(), 1u);
}

}  // namespace
}  // namespace avatar
