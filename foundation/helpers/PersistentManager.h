#pragma once

#include "engine/core/Object.h"

namespace foundation {

/// A manager that lives on while scenes come and go, and of which there is one: a second one removes its own object and
/// does nothing more.
///
///     class SettingsManager final : public PersistentManager<SettingsManager> { … };
template <class Manager>
class PersistentManager : public engine::Component {
public:
    /// None while none lives.
    static Manager* Instance() { return instance_.Get(); }

protected:
    /// An override calls it first, and then does nothing unless Alive().
    void OnCreate() override {
        if (Instance()) return GetObject().Destroy();
        instance_ = static_cast<Manager&>(*this);
        GetObject().KeepAcrossScenes();
    }

private:
    static inline engine::Ref<Manager> instance_;
};

}  // namespace foundation
