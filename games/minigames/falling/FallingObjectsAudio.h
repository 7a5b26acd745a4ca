#pragma once
#include "engine/core/Component.h"
namespace minigames::FallingObjects {
class FallingObjectsAudio final : public engine::Component {
public:
    void PlayIntro() {}
    void PlayLocomotion() {}
    void PlayMainLaugh() {}
    void PlayCorrect() {}
    void PlayWrong() {}
    void PlayEnd() {}
    void PlayRetry() {}
    void StartLaughing() {}
};
}  // namespace minigames::FallingObjects
