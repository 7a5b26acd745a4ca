#include "accounts/flow/RequirementManager.h"

#include "accounts/signin/UserCodeValidator.h"
#include "backend/account/AccountManager.h"

namespace accounts {
namespace {

RequirementStatus StatusOf(bool fulfilled) {
    return fulfilled ? RequirementStatus::Fulfilled : RequirementStatus::Missing;
}

bool IsLoggedIn() {
    const auto* account = backend::AccountManager::Instance();
    return account && account->Parent();
}

}  // namespace

void RequirementManager::OnCreate() {
    checksByRequirement.try_emplace(Requirement::LoggedIn, [] { return StatusOf(IsLoggedIn()); });
    checksByRequirement.try_emplace(Requirement::Activated,
                                    [] { return StatusOf(IsLoggedIn() && !UserCodeValidator::IsMidValidate()); });
}

void RequirementManager::CheckRequirement(Requirement requirement,
                                          const std::function<void(RequirementStatus)>& onChecked, bool recheck) {
    const auto known = statusByRequirement_.find(requirement);
    if (!recheck && known != statusByRequirement_.end()) return onChecked(known->second);
    StartRoutine([=, this]() -> engine::Routine<> {
        RequirementStatus status;
        while ((status = checksByRequirement.at(requirement)()) == RequirementStatus::Checking)
            co_await engine::NextFrame();
        statusByRequirement_[requirement] = status;
        onChecked(status);
    });
}

}  // namespace accounts
