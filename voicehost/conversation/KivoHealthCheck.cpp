#include "voicehost/conversation/KivoHealthCheck.h"

#include "conversation_sdk/core/telemetry/KivoLog.h"
#include "conversation_sdk/facade/KivoSDK.h"
#include "engine/core/Log.h"

namespace voicehost {
using kivo::KivoSDK;

void KivoHealthCheck::OnStart() {
    StartRoutine([this]() -> engine::Routine<> {
        try {
            if (!KivoSDK::IsInitialized()) KivoSDK::Initialize("", kivo::AudioRecordingConsent::None);
        } catch (const std::exception& error) {
            engine::LogError(error.what());
            co_return;
        }
        const bool isThere = co_await KivoHealthCheckTask();
        OnKivoHealthCheckComplete.Raise(isThere);
    });
}

engine::Routine<bool> KivoHealthCheck::KivoHealthCheckTask() {
    constexpr float kSeconds = 3;
    try {
        co_await KivoSDK::HealthCheckGlobal({}, kSeconds);
        kivo::KivoLog::Log("Kivo Services available");
        co_return true;
    } catch (const std::exception& error) {
        engine::LogError("Kivo Services unavailable - try again later: " + std::string(error.what()));
    }
    co_return false;
}

}  // namespace voicehost
