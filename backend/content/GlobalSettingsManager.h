#pragma once

#include <functional>
#include <string>

#include "foundation/helpers/PersistentManager.h"

namespace backend {

/// Fetches the global settings, when the app starts and after each login.
class GlobalSettingsManager final : public foundation::PersistentManager<GlobalSettingsManager> {
public:
    static constexpr char kTypeName[] = "backend::GlobalSettingsManager";

    /// A parent's tag, when there is one, becomes this device's. If the backend has no settings for the tag, it is
    /// asked for any; if it has none at all, those that came with the app will do. Calls back in any case.
    void InitialSetup(const std::string& region, const std::string& parentTag, const std::function<void()>& onDone);

private:
    void Load(const std::string& region, const std::string& tag, const std::function<void()>& onDone,
              const std::function<void()>& onFailure);
    void LoadDefaultSettings(const std::function<void()>& onDone);
};

}  // namespace backend
