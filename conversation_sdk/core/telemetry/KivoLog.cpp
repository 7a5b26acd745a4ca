#include "conversation_sdk/core/telemetry/KivoLog.h"

#include "engine/core/Log.h"

namespace kivo {

void KivoLog::Log(const std::string& message) {
    if (IsShouldLog(LogLevel::Debug)) engine::LogInfo(message);
}

void KivoLog::LogWarning(const std::string& message) {
    if (IsShouldLog(LogLevel::Warning)) engine::LogWarning(message);
}

void KivoLog::LogError(const std::string& message) { engine::LogError(message); }

void KivoLog::LogError(const std::exception& error) { LogError(error.what()); }

}  // namespace kivo
