#pragma once

#include <memory>
#include <string>

#include "engine/core/Routine.h"

namespace engine {
class Component;
}
namespace backend {
struct ParentProfile;
}

namespace accounts {

/// What a parent shows to come in.
enum class Proof { Password, Code };

struct LoginAnswer {
    std::shared_ptr<backend::ParentProfile> parent;  // none: refused
    std::string message;                             // why, for ToErrorType
};

/// Asks the server to let a parent in, and who it is. The parent isn't signed in yet: see AccountManager::LoadAccount.
engine::Routine<LoginAnswer> LogIn(Proof proof, std::string email, std::string secret);

/// Lets the server send what a page asks for by an event of the flow: a new code, or the link to a new password.
void AnswerWishesForMail(engine::Component& owner);

}  // namespace accounts
