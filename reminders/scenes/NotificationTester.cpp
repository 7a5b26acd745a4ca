#include "reminders/scenes/NotificationTester.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/widgets/TextField.h"
#include "foundation/events/AppEventSystem.h"
#include "ui/Buttons.h"
#include "ui/Choices.h"
#include "ui/Fields.h"
#include "ui/Labels.h"
#include "ui/Page.h"
#include "ui/Panels.h"
#include "ui/SelectableElementBase.h"

namespace reminders {
using foundation::AppEventSystem;
using Notifications = foundation::EventID::Notifications;

void BuildNotificationTester(engine::Scene& scene) {
    engine::Object& page = ui::Page(scene, "NotificationTester");
    ui::Backdrop(page, false);
    engine::Column& card = ui::Card(page, "Wish");
    ui::Title(card, "Notification.Test.Title");
    engine::TextField& input = ui::TextField(card, {.name = "Body", .hint = "Notification.Test.Text"});

    engine::Object& icons = ui::AddRow(card, "Icons", 24);
    const auto addIcon = [&icons](const char* name, const char* picture, const char* text) {
        return &ui::ChoiceTile(icons, {.name = name, .picture = picture, .text = text, .canDeselectOnPress = true});
    };
    auto* const quilly = addIcon("icon_default", "reminders/quilly", "Notification.Test.Quilly");
    auto* const star = addIcon("icon_optional", "ui/gold-star", "Notification.Test.Star");
    ui::ChooseOnlyOne({quilly, star});

    const auto send = [&input, quilly, star] {
        const char* icon = quilly->Selected() ? "icon_default" : star->Selected() ? "icon_optional" : "";
        AppEventSystem::Invoke(Notifications::ScheduleTestNotification,
                               engine::OrderedMap<std::string, std::string>{{"body", input.Text()}, {"icon", icon}});
    };
    ui::Button(card, {.name = "Send", .text = "Notification.Test.Send", .tone = ui::tone::go, .onClick = send});
    ui::Button(card, {.name = "Cancel", .text = "Notification.Test.Cancel", .onClick = [] {
                          AppEventSystem::Invoke(Notifications::CancelTestNotification);
                      }});
}

}  // namespace reminders
