#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "shell/screens/ChildProfileScreen.h"

namespace avatar {
class Figure;
class NicknameVisual;
class ProfileMusic;
class StickerVisuals;
class TitleVisuals;
}  // namespace avatar
namespace engine {
class Button;
class Object;
class Scene;
}  // namespace engine

namespace accounts {

class ProfileCards;

/// A child's own page, from which it goes out to play. Buttons lead to the rooms in which it changes its figure, its
/// name and its stickers.
class ChildProfilePanel final : public engine::Component, public shell::ChildProfileScreen {
public:
    engine::Ref<engine::Object> content;  // all that is shown and hidden
    engine::Ref<engine::Button> playButton, editButton;
    engine::Ref<engine::Button> nameButton;
    std::vector<engine::Ref<engine::Button>> stickerButtons;
    engine::Ref<engine::Object> newTitles, newStickers;  // the dots that tell of those not unpacked yet
    engine::Ref<engine::Button> switchUser;              // to another child
    engine::Ref<engine::Button> quitToLogin;             // for a child without an account
    engine::Ref<avatar::NicknameVisual> nickname;
    engine::Ref<avatar::TitleVisuals> title;
    std::vector<engine::Ref<avatar::StickerVisuals>> stickers;
    engine::Ref<avatar::Figure> figure;
    engine::Ref<ProfileCards> cards;
    engine::Ref<avatar::ProfileMusic> music;

    void Init(const std::shared_ptr<backend::ChildProfile>& child) override;
    void Hide() override;

private:
    void OnCreate() override;
    void ShowLooks();
    void ShowNews();
    void ChangeLooks();
    void Play();

    std::shared_ptr<backend::ChildProfile> profile_;
};

void BuildChildProfile(engine::Scene& scene);

}  // namespace accounts
