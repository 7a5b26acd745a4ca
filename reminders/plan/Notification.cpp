#include "reminders/plan/Notification.h"

#include "foundation/language/LocalizationResolver.h"
#include "foundation/language/Translations.h"
#include "reminders/templates/NotificationTemplate.h"

namespace reminders {
namespace {

using foundation::Extensions::ReplaceNotations;

/// The key itself where there is no text for it.
std::string Translate(const std::string& key, const Notification::Replacements& replacements) {
    const auto* resolver = foundation::LocalizationResolver::Instance();
    const std::string* text = resolver ? resolver->readCSV.GetStringFromKey(key) : nullptr;
    return ReplaceNotations(text ? *text : key, replacements);
}

}  // namespace

Notification::Notification(const NotificationTemplate& kind, const Replacements& replacements)
    : Name(kind.Name),
      Group(kind.Group),
      Delay(kind.Delay),
      Repeating(kind.Repeating),
      Title(Translate(kind.TitleKey, replacements)),
      Body(Translate(kind.BodyKey, replacements)),
      Picture(kind.Picture),
      DestinationID(ReplaceNotations(kind.DestinationID, replacements)) {
    if (DestinationID.empty()) DestinationID = kind.DestinationID;
}

}  // namespace reminders
