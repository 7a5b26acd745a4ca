#pragma once

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/motion/Tween.h"

namespace engine {
class Button;
}

namespace voicehost {

/// Shows the child whether it is heard. A tap on it pauses the listening.
class KivoMicrophoneComponent final : public engine::Component {
public:
    enum class MicStateEnum { NONE, LOADING, WAIT_FOR_SPEECH, SPEAKING, PAUSED, PLAYING_AUDIO };

    // What is seen in each state; the last two may be missing.
    engine::Ref<engine::Object> loading, waitingForInput, speaking, paused, playingAudio, tapToTalkHint;
    engine::Ref<engine::Button> micButton;  // gone in NONE
    bool IsAnimateOnMute = true;            // the picture of the pause breathes

    void SetState(MicStateEnum state);
    MicStateEnum GetState() const { return currentState_; }

    engine::Signal<> OnClick;

private:
    void OnCreate() override;
    void Breathe(bool isBreathing);

    MicStateEnum currentState_ = MicStateEnum::NONE;
    engine::Tween breath_;
};

}  // namespace voicehost
