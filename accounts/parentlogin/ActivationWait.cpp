#include "accounts/parentlogin/ActivationWait.h"

#include "accounts/signin/LogIn.h"
#include "accounts/signin/SignInError.h"
#include "foundation/log/Logger.h"

namespace accounts {

void ActivationWait::Begin(const std::string& email, const std::string& password) {
    End();
    StartRoutine(AskAgainAndAgain(email, password));
}

engine::Routine<> ActivationWait::AskAgainAndAgain(std::string email, std::string password) {
    for (;;) {
        const auto [parent, message] = co_await LogIn(Proof::Password, email, password);
        if (parent) co_return onActivated.Raise(parent);
        foundation::Logger::Log(this, std::string("Still waiting: ") + NameOf(ToErrorType(message)));
        co_await engine::Seconds(6);
    }
}

}  // namespace accounts
