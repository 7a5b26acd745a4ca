#pragma once

#include <functional>
#include <memory>
#include <string>

namespace backend {

struct ChildProfile;

/// Gives a child of the account all that the one without an account has achieved on this device, and its looks; who
/// then is gone from here. Tells at the end whether it has arrived. If not, nothing is lost: it can be tried again,
/// also when the child has played meanwhile, and counts once.
void MoveToAccount(const std::shared_ptr<ChildProfile>& child, const std::function<void(bool hasMoved)>& onEnd);

/// Under which pages of the web keep the child's things. Who has moved had no id when they came to know it.
std::string FirstId(const ChildProfile& child);

}  // namespace backend
