#include "foundation/sound/SoundSettingsListener.h"

namespace foundation {

std::map<int, AppEventListener::Handler> SoundSettingsListener::EventListenersByID() {
    const auto pass = [this](void (SoundSettingsListener::*handler)(bool)) {
        return [this, handler](const EventData& event) {
            if (const auto on = event.Fetch<bool>()) (this->*handler)(*on);
        };
    };
    return {{EventID::LobbyFlow::MusicSettingChange, pass(&SoundSettingsListener::OnMusicSettingChange)},
            {EventID::LobbyFlow::SoundSettingChange, pass(&SoundSettingsListener::OnSoundSettingChange)}};
}

}  // namespace foundation
