#pragma once

#include "foundation/events/AppEventListener.h"

namespace reminders {

/// Wishes for reminders where something happens of which a family is to be reminded.
class NotificationRouter final : public foundation::AppEventListener {
private:
    std::map<int, Handler> EventListenersByID() override;
};

}  // namespace reminders
