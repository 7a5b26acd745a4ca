#include "reminders/plan/NotificationRouter.h"

#include "reminders/places/Places.h"
#include "reminders/plan/Notification.h"
#include "reminders/plan/NotificationNames.h"

namespace reminders {
using foundation::EventData, foundation::EventID;

namespace {

void SendNotificationEvent(const char* name, Notification::Replacements texts = {}) {
    texts[IDENTIFIER] = name;
    foundation::AppEventSystem::Invoke(EventID::Notifications::ScheduleNotification, texts);
}

}  // namespace

std::map<int, NotificationRouter::Handler> NotificationRouter::EventListenersByID() {
    using Notifications = EventID::Notifications;
    const auto aboutSubject = [](const char* name) -> Handler {
        return [name](const EventData& data) {
            if (const auto subject = data.Fetch<std::string>())
                SendNotificationEvent(name, {{Notations::SUBJECT, TitleOf(*subject)}});
        };
    };
    return {
        {Notifications::ChallengeComplete,
         [](const EventData& data) {
             const auto won = data.Fetch<std::vector<std::string>>();
             if (won && won->size() == 3)
                 SendNotificationEvent(NotificationNames::CHALLENGE, {{Notations::SUBJECT, TitleOf((*won)[0])},
                                                                      {Notations::COURSE, (*won)[1]},
                                                                      {Notations::TROPHIES, (*won)[2]}});
         }},
        {Notifications::SevenDaysNoPlay, aboutSubject(NotificationNames::SEVENDAYS)},
        {Notifications::SubjectPro, aboutSubject(NotificationNames::SUBJECTPRO)},
        {Notifications::TryAdventures, [](auto&) { SendNotificationEvent(NotificationNames::ADVENTURE); }},
    };
}

}  // namespace reminders
