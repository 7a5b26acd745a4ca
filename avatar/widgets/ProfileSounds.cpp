#include "avatar/widgets/ProfileSounds.h"

#include <string>

#include "engine/core/World.h"
#include "ui/SoundEffects.h"

namespace avatar {
namespace {

constexpr float kRare = 0.2f;

std::string NameOf(ProfileSound sound, engine::Random& random) {
    switch (sound) {
        case ProfileSound::ButtonPress:
            return "button-press";
        case ProfileSound::OpenPanel:
            return "open-panel";
        case ProfileSound::ClosePanel:
            return "close-panel";
        case ProfileSound::OpenTooltip:
            return "open-tooltip";
        case ProfileSound::OptionSelect:
            return random.Chance(kRare) ? "option-rare-" + std::to_string(random.Whole(1, 3))
                                        : "option-" + std::to_string(random.Whole(1, 4));
        case ProfileSound::CategorySelect:
            return "category-select";
        case ProfileSound::UnlockItem:
            return "unlock-item";
    }
    return {};
}

}  // namespace

void Play(engine::World& world, ProfileSound sound) {
    world.System<ui::SoundEffects>().Play("profile/" + NameOf(sound, world.random));
}

}  // namespace avatar
