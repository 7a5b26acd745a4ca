#pragma once

#include <string>

#include "engine/data/OrderedMap.h"

namespace reminders {

struct NotificationTemplate;

/// One reminder, in the family's language.
struct Notification {
    /// What stands in place of <subject_name> and the like.
    using Replacements = engine::OrderedMap<std::string, std::string>;

    Notification(const NotificationTemplate& kind, const Replacements& replacements);

    std::string Name, Group;
    int Delay;
    bool Repeating;
    std::string Title, Body;
    std::string Picture;
    std::string DestinationID;  // the place in the app to which it leads
};

}  // namespace reminders
