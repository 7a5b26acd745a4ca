#pragma once

#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace voicehost {

/// Asks once, as soon as it lives, whether the conversation service is there.
class KivoHealthCheck final : public engine::Component {
public:
    engine::Signal<bool> OnKivoHealthCheckComplete;

    /// Three seconds at most. What goes wrong is logged.
    static engine::Routine<bool> KivoHealthCheckTask();

private:
    void OnStart() override;
};

}  // namespace voicehost
