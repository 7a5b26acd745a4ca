#pragma once

#include <functional>

#include "engine/core/Component.h"

namespace shell {

/// Gives new parents an account. The start prepares it before the login.
class RegistrationHandler : public engine::Component {
public:
    virtual void InitialSetup(const std::function<void()>& onSuccess) = 0;
};

}  // namespace shell
