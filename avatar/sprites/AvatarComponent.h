#pragma once

#include <vector>

#include "avatar/sprites/AvatarInfo.h"
#include "engine/core/Object.h"

namespace engine {
class Graphic;
}

namespace avatar {

class Figure;

/// How much wider and higher than in the wardrobe, which has three of the five bodies.
engine::Vec2 ShapeOf(BodyType type);

/// Shows the older record of a child's looks, as a figure before its own colour. Where one reads from right to left, it
/// looks to the left.
class AvatarComponent final : public engine::Component {
public:
    engine::Ref<Figure> figure;
    engine::Ref<engine::Graphic> backgroundImage;    // takes the record's colour
    std::vector<engine::Template> allRobotsByIndex;  // number 1 is the first
    engine::Ref<engine::Object> robotPlace;

    /// In place of one that can't be shown, everybody's.
    void SetAvatarInfo(const AvatarInfo& info);
    /// Without that question: while it is put together.
    void SetAvatarFromNewData(const AvatarInfo& info);
    const AvatarInfo& Info() const { return info_; }
    static AvatarInfo GetDefaultAvatar();

    /// 0: none.
    void SetRobot(int number);

private:
    AvatarInfo info_;
    engine::Ref<engine::Object> currentRobot_;
};

AvatarComponent& AddAvatarComponent(engine::Object& parent, float height);

}  // namespace avatar
