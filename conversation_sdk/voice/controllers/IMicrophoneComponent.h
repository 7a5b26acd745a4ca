#pragma once

#include "engine/core/Signal.h"

namespace kivo {

enum class MicStateEnum { NONE, LOADING, WAIT_FOR_SPEECH, SPEAKING, PAUSED, PLAYING_AUDIO };

/// A button that shows what becomes of the child's words, and pauses the conversation.
class IMicrophoneComponent {
public:
    virtual ~IMicrophoneComponent() = default;

    engine::Signal<> OnClick;
    virtual MicStateEnum CurrentState() const = 0;
    virtual void SetState(MicStateEnum state) = 0;
};

}  // namespace kivo
