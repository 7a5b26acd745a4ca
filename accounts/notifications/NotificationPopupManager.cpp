#include "accounts/notifications/NotificationPopupManager.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/motion/Moves.h"
#include "engine/show/Group.h"
#include "engine/show/Label.h"
#include "ui/Labels.h"
#include "ui/Language.h"
#include "ui/LanguageText.h"
#include "ui/Panels.h"
#include "ui/Picture.h"

namespace accounts {
using namespace engine;
namespace {

constexpr double kComes = 0.4, kStays = 3;  // seconds
constexpr float kNotice = 900, kAway = 300, kShown = -150;

std::string TextOf(const NotifPopup& popup, World& world) {
    std::string text = world.System<ui::Language>().TextOf(popup.msgKey);
    for (std::size_t i = 0; i < popup.msgValues.size(); ++i)
        text = ui::ReplaceNotation(text, std::to_string(i), popup.msgValues[i]);
    return text;
}

Object& MakeNotice(Object& page, const NotifPopup& popup) {
    const BuildScope building(page.GetWorld());
    Object& notice = page.Add("Notification");
    notice.GetTransform().SetAnchor({0.5f, 1}).SetPosition({0, kAway}).SetSize({kNotice, 180});
    notice.Add<Group>().SetBlocksTouches(false);
    notice.Add<ui::Slab>().SetLook(ui::slab::card);
    Row& row = notice.Add<Row>();
    row.margins = {48, 10, 48, 0};
    row.spacing = 36;
    if (!popup.msgIcon.empty()) ui::Picture(notice, popup.msgIcon, {.name = "Icon", .box = {110, 110}});
    Label& text = ui::Text(notice, {.font = ui::FontType::Bold});
    text.GetObject().Add<LayoutItem>().grow = 1;
    text.GetObject().Get<ui::LanguageText>()->DynamicAssign = true;
    text.SetText(TextOf(popup, page.GetWorld()));
    return notice;
}

}  // namespace

void NotificationPopupManager::OnCreate() {
    onEnqueueRequest_.Add(*this, [this](const NotifPopup& popup) {
        pendingNotifications_.push(popup);
        if (!isShowing_) StartRoutine(ShowPending());
    });
}

Routine<> NotificationPopupManager::ShowPending() {
    for (isShowing_ = true; !pendingNotifications_.empty(); pendingNotifications_.pop()) {
        Object& notice = MakeNotice(*this, pendingNotifications_.front());
        co_await Move(notice, {0, kShown}, kComes).SetEase(Ease::OutBack);
        co_await Seconds(kStays);
        co_await Move(notice, {0, kAway}, kComes).SetEase(Ease::InBack);
        notice.Destroy();
    }
    isShowing_ = false;
}

}  // namespace accounts
