#pragma once

#include <atomic>
#include <exception>
#include <string>

namespace kivo {

/// The SDK's own log. What the child says, and anything secret, never goes into it above the debug level; sound and
/// tokens never at all.
class KivoLog final {
public:
    enum class LogLevel { Error, Warning, Debug };

    static void SetLogLevel(LogLevel level) { logLevel_ = level; }
    static bool IsShouldLog(LogLevel level) { return logLevel_ >= level; }

    static void Log(const std::string& message);  ///< at the debug level only
    static void LogWarning(const std::string& message);
    static void LogError(const std::string& message);
    static void LogError(const std::exception& error);

private:
    static inline std::atomic<LogLevel> logLevel_ = LogLevel::Error;
};

}  // namespace kivo
