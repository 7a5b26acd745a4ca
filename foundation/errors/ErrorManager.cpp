#include "foundation/errors/ErrorManager.h"

#include <memory>
#include <utility>

#include "engine/core/World.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/language/LocalizationResolver.h"

namespace foundation {
namespace {

/// Several prompts may hold the same action.
ErrorManager::CloseAction Once(const ErrorManager::CloseAction& action) {
    if (!action) return {};
    return [left = std::make_shared<ErrorManager::CloseAction>(action)] {
        Extensions::SelfInvoke(std::exchange(*left, nullptr));
    };
}

struct DiskFullNotice {
    explicit DiskFullNotice(engine::World&) {}
    bool isShown = false;
};

}  // namespace

void ErrorManager::CallDiskFull() {
    bool& isShown = engine::World::Current().System<DiskFullNotice>().isShown;
    if (!isShown) isShown = CallError(ErrorType::DiskFull);
}

bool ErrorManager::CallError(ErrorType type, const CloseAction& onExit) {
    const CloseAction once = Once(onExit);
    bool shown = false;
    for (ErrorManager* manager : engine::World::Current().FindAll<ErrorManager>())
        if (manager->HandleError(type, once)) shown = true;
    return shown;
}

bool ErrorManager::HandleError(ErrorType type, const CloseAction& onExit) {
    OnErrorDetected.Raise(type);
    const auto prompt = ErrorEvents.find(type);
    if (prompt == ErrorEvents.end() || prompt->second.Empty()) return false;

    if (type == ErrorType::ConnectionLost)
        ActivateErrorPrompt(type, onExit);
    else
        Extensions::WaitUntilPredicate(*this, LocalizationResolver::LocalizationReady,
                                       [=, this] { ActivateErrorPrompt(type, onExit); });
    return true;
}

void ErrorManager::ActivateErrorPrompt(ErrorType type, const CloseAction& onExit) {
    if (onExit) onErrorExit_.push_back(onExit);
    ErrorEvents[type].Raise();
}

void ErrorManager::ExitErrorMsg() {
    for (const CloseAction& action : std::exchange(onErrorExit_, {})) action();
}

}  // namespace foundation
