#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace backend {

struct ChildProfile;

/// The one who has just been added: who wasn't there before.
std::shared_ptr<ChildProfile> FindNewChild(const std::vector<std::shared_ptr<ChildProfile>>& before,
                                           const std::vector<std::shared_ptr<ChildProfile>>& now);

/// Gives a child of the account all that the one without an account has achieved on this device, who then is gone from
/// here. Tells at the end whether it has arrived. If not, nothing is lost: it can be tried again, and counts once.
void MoveToAccount(const std::string& childUuid, const std::function<void(bool hasMoved)>& onEnd);

}  // namespace backend
