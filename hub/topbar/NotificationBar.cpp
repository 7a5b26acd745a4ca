#include "hub/topbar/NotificationBar.h"

#include "engine/core/Object.h"
#include "engine/motion/Moves.h"
#include "engine/show/Group.h"
#include "engine/widgets/Button.h"
#include "foundation/helpers/Extensions.h"
#include "ui/LanguageText.h"
#include "ui/LateTaps.h"
#include "ui/TimeToRead.h"

namespace hub {
using engine::Routine, foundation::Extensions::Delay;

void NotificationBar::OnCreate() {
    engine::Transform& content = contentT->GetTransform();
    startPosition_ = content.Position();
    hidePosition_ = startPosition_ + engine::Vec2{0, content.Size().y};
    content.SetPosition(hidePosition_);
    notificationButton->onClick.Add(*this, &NotificationBar::OnNotificationButtonClick);
}

void NotificationBar::ActivateNotification(const std::string& infoKey) {
    StopRoutines();
    infoText->SetText(infoKey.empty() ? defaultInfoTextKey : infoKey);
    SlideTo(startPosition_, 0.3);
    StartRoutine(ui::AnswerLater(*contentT->Get<engine::Group>()));  // the child may be tapping on a door behind it
    StartRoutine([this]() -> Routine<> {
        co_await ui::TimeToRead(*contentT, 5);
        Hide();
    });
}

void NotificationBar::Hide() {
    StopRoutines();
    SlideTo(hidePosition_, 0.1);
}

void NotificationBar::OnNotificationButtonClick() {
    Hide();
    Delay(*this, 0.2, [this] { OnNotificationClick.Raise(); });
}

void NotificationBar::SlideTo(engine::Vec2 position, double seconds) {
    slide_.Stop();
    slide_ = Move(*contentT, position, seconds);
}

}  // namespace hub
