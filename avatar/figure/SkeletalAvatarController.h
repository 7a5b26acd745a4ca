#pragma once

#include <string>

#include "avatar/figure/AvatarKit.h"
#include "engine/core/Component.h"
#include "engine/skeleton/Skeleton.h"

namespace avatar {

/// Dresses a skeleton as a child wants to look.
class SkeletalAvatarController final : public engine::Component {
public:
    static constexpr char kTypeName[] = "avatar::SkeletalAvatarController";

    using Build = engine::OrderedMap<SkeletalAvatarSkinType, std::string>;

    engine::Ref<engine::Skeleton> skeleton;

    /// Without a choice, as everybody begins. A look without a body or a colour changes nothing.
    void LoadAvatar(const AvatarJson& looks);
    void LoadAvatar(const Build& build);
    /// As it was loaded.
    AvatarJson GetAvatarJSON() const;
    AvatarBody Body() const { return body_; }

private:
    Build build_;
    AvatarBody body_{};
    engine::Color skinColor_;
};

}  // namespace avatar
