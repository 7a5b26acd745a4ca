#include "accounts/feedback/KidFeedbackManager.h"

#include "accounts/family/Questions.h"
#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "foundation/events/AppEventSystem.h"
#include "ui/Labels.h"
#include "ui/Picture.h"
#include "ui/Popup.h"
#include "ui/SoundEffects.h"

namespace accounts {
using namespace engine;
using foundation::AppEventSystem;
using foundation::EventID;

void KidFeedbackManager::OnCreate() {
    for (const auto& step : feedbackSteps) step->OnStepEnd.Add(*this, &KidFeedbackManager::GoOn);
}

void KidFeedbackManager::Show() {
    info_ = {};
    popup->OpenByItself();  // the question may come while the child taps on a door
    EnterStep(0);
}

void KidFeedbackManager::Hide() { popup->Close(); }

void KidFeedbackManager::CloseButton() {
    OnCloseButtonPress.Raise();
    AppEventSystem::Invoke(EventID::LobbyFlow::RatingPopupExited, "closed");
}

void KidFeedbackManager::EnterStep(std::size_t step) {
    currentStep_ = step;
    for (const auto& each : feedbackSteps) each->GetObject().SetActive(each == feedbackSteps[step]);
    feedbackSteps[step]->EnterStep();
    stepCount->SetText(std::to_string(step + 1) + "/" + std::to_string(feedbackSteps.size()));
}

void KidFeedbackManager::GoOn() {
    feedbackSteps[currentStep_]->Tell(info_);
    if (currentStep_ + 1 < feedbackSteps.size()) return EnterStep(currentStep_ + 1);
    OnMessageSent.Raise(info_);
    AppEventSystem::Invoke(EventID::LobbyFlow::RatingPopupExited, "submitted");
    PlayPlaneAnimation();
}

void KidFeedbackManager::PlayPlaneAnimation() {
    plane->SetActive(true);
    plane->MoveToFront();
    plane->GetTransform().SetPosition({0, -160}).SetScale(0.3f).SetRotation(-10);
    GetWorld().System<ui::SoundEffects>().Play("ui/swoosh-out");
    Sequence(*plane)
        .Append(Scale(*plane, 1, 0.4).SetEase(Ease::OutBack))
        .Append(Move(*plane, {1500, 700}, 1.1).SetEase(Ease::InCubic))
        .Join(Turn(*plane, 14, 1.1))
        .Call([this] { plane->SetActive(false); });
}

KidFeedbackManager& AddKidFeedback(Object& page) {
    BuildScope building(page.GetWorld());
    ui::Popup& popup = ui::MakePopup(page, {.name = "KidFeedback"});
    Object& sheet = *popup.sheet;
    sheet.GetTransform().SetSize({1312, 100});

    KidFeedbackManager& feedback = page.Add("Feedback").Add<KidFeedbackManager>();
    feedback.popup = popup;
    feedback.feedbackSteps = {AddScoreStep(sheet), AddFavouritesStep(sheet)};
    AddCloseButton(popup, [&feedback] { feedback.CloseButton(); });
    Label& count = ui::Text(sheet, {.name = "StepCount", .font = ui::FontType::Bold, .color = ui::color::inkSoft});
    count.GetObject().Add<LayoutItem>().ignored = true;
    count.GetTransform().SetAnchor({1, 1}).SetPosition({-124, -84}).SetSize({120, 70});
    feedback.stepCount = count;
    Object& plane = ui::Picture(page, "feedback/paper-plane", {.name = "PaperPlane"});
    plane.SetActive(false);
    feedback.plane = plane;
    return feedback;
}

}  // namespace accounts
