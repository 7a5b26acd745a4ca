#include "voicehost/television/RecordingIndicatorComponent.h"

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/motion/ClipPlayer.h"
#include "ui/Slab.h"

namespace voicehost {

void DotsView::Show() {
    GetObject().SetActive(true);
    isHidden_ = false;
    animator->Play("WaitingDots In");
}

void DotsView::Hide() {
    if (isHidden_) return GetObject().SetActive(false);
    isHidden_ = true;
    animator->Play("WaitingDots Out");
}

void DotsView::GiveWay() {
    isHidden_ = true;
    GetObject().SetActive(false);
}

void DotsView::PlayIdle() { animator->Play("WaitingDots Idle"); }

void MicrophoneView::Show() {
    isHidden_ = false;
    animator->Play("Mic Recording In");
}

void MicrophoneView::Hide() {
    if (!std::exchange(isHidden_, true)) animator->Play("Mic Recording Out");
}

void SubtitlesView::Hide() {
    isHidden_ = true;
    animator->Play("Subtitle Out");
}

void SubtitlesView::SetType(bool isHost) {
    ui::SlabLook look = bubbleBackground->Look();
    look.top = look.low = isHost ? kHostsColor : engine::Color();
    bubbleBackground->SetLook(look);
    for (const auto& cone : {topCone, bottomCone})
        if (cone) cone->SetActive(isHost);
}

void RecordingIndicatorComponent::OnStart() {
    if (currentState_ != RecordingState::Subtitles) subtitlesView->GetObject().SetActive(false);
}

void RecordingIndicatorComponent::ChangeState(RecordingState state) {
    currentState_ = state;
    UpdateState();
}

void RecordingIndicatorComponent::UpdateState() {
    switch (currentState_) {
        case RecordingState::Subtitles:
            subtitlesView->GetObject().SetActive(true);
            return ShowBubble();
        case RecordingState::DotsIdle:
            return ShowDotsIdle();
        case RecordingState::Recording:
            return ShowMicrophone();
        case RecordingState::Unknown:
            microphoneView->Hide();
            return subtitlesView->GetObject().SetActive(false);
    }
    HideAll();
    engine::LogWarning("HideAll views, Current state = '" + std::to_string(int(currentState_)) + "'");
}

void RecordingIndicatorComponent::ShowDotsIdle() {
    microphoneView->Hide();
    dotsView->Show();
}

void RecordingIndicatorComponent::ShowMicrophone() {
    dotsView->Hide();
    microphoneView->Show();
}

void RecordingIndicatorComponent::ShowBubble() {
    dotsView->GiveWay();
    microphoneView->Hide();
    subtitlesView->Show();
}

void RecordingIndicatorComponent::HideAll() {
    dotsView->Hide();
    microphoneView->Hide();
}

}  // namespace voicehost
