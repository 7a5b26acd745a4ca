#pragma once

#include "foundation/events/EventData.h"
#include "shell/startup/RegistrationHandler.h"

namespace accounts {

/// Asks the server for what the pages of the flow want: an account for a parent, or an invitation to one.
class VerticalRegistrationManager final : public shell::RegistrationHandler {
public:
    void InitialSetup(const std::function<void()>& onSuccess) override;

private:
    void OnCreate() override;
    void OnRegistrationDataSend(const foundation::EventData& data);
    void HandleChildInvite(const foundation::EventData& data);
};

}  // namespace accounts
