#include "voicehost/television/KivoMicrophoneComponent.h"

#include "engine/core/Object.h"
#include "engine/motion/Moves.h"
#include "engine/widgets/Button.h"

namespace voicehost {

void KivoMicrophoneComponent::OnCreate() {
    SetState(MicStateEnum::NONE);
    micButton->onClick.Bind(*this, [this] { OnClick.Raise(); });
}

void KivoMicrophoneComponent::SetState(MicStateEnum state) {
    const std::pair<engine::Ref<engine::Object>&, MicStateEnum> pictures[] = {
        {loading, MicStateEnum::LOADING},
        {waitingForInput, MicStateEnum::WAIT_FOR_SPEECH},
        {speaking, MicStateEnum::SPEAKING},
        {paused, MicStateEnum::PAUSED},
        {playingAudio, MicStateEnum::PLAYING_AUDIO},
        {tapToTalkHint, MicStateEnum::PAUSED}};
    for (const auto& [picture, itsState] : pictures)
        if (picture) picture->SetActive(state == itsState);
    Breathe(state == MicStateEnum::PAUSED && IsAnimateOnMute);
    micButton->GetObject().SetActive(state != MicStateEnum::NONE);
    currentState_ = state;
}

void KivoMicrophoneComponent::Breathe(bool isBreathing) {
    breath_.Stop();
    paused->GetTransform().SetScale({1, 1});
    if (isBreathing) breath_ = engine::Scale(*paused, 1.2f, 1).SetEase(engine::Ease::InOutSine).Swing();
}

}  // namespace voicehost
