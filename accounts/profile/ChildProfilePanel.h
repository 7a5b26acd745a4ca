#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "shell/screens/ChildProfileScreen.h"

namespace engine {
class Button;
class Label;
class Object;
class Picture;
class Scene;
}  // namespace engine
namespace foundation {
class SoundCaller;
}
namespace shell {
class AvatarView;
}

namespace accounts {

class ProfileCards;

/// A child's own page, from which it goes out to play.
class ChildProfilePanel final : public engine::Component, public shell::ChildProfileScreen {
public:
    engine::Ref<engine::Object> content;  // all that is shown and hidden
    engine::Ref<engine::Button> playButton, editButton;
    engine::Ref<engine::Button> switchUser;   // to another child
    engine::Ref<engine::Button> quitToLogin;  // for a child without an account
    engine::Ref<engine::Label> nameText, titleText;
    std::vector<engine::Ref<engine::Picture>> stickers;
    shell::AvatarView* avatar = nullptr;  // on the same page
    engine::Ref<ProfileCards> cards;
    engine::Ref<foundation::SoundCaller> music;

    void Init(const std::shared_ptr<backend::ChildProfile>& child) override;
    void Hide() override;

private:
    void OnCreate() override;
    void ShowLooks();
    void ShowStickers();
    void Play();

    std::shared_ptr<backend::ChildProfile> profile_;
};

void BuildChildProfile(engine::Scene& scene);

}  // namespace accounts
