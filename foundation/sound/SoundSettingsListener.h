#pragma once

#include "foundation/events/AppEventListener.h"

namespace foundation {

/// Hears when music or sound effects are switched on or off.
class SoundSettingsListener : public AppEventListener {
protected:
    virtual void OnMusicSettingChange(bool on) = 0;
    virtual void OnSoundSettingChange(bool on) = 0;

private:
    std::map<int, Handler> EventListenersByID() final;
};

}  // namespace foundation
