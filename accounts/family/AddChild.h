#pragma once

#include <string>

#include "engine/core/Routine.h"

namespace engine {
class Component;
}

namespace accounts {

/// Adds a child to the account of the parent who is signed in. Whoever has played on this device without an account is
/// this child, and takes everything along. False when the child couldn't be added.
engine::Routine<bool> AddChild(engine::Component& page, std::string name, std::string birthDate);

}  // namespace accounts
