#pragma once

#include <functional>
#include <string>

namespace engine {

enum class LogLevel { Info, Warning, Error };

/// Writes one line to standard error, as it stands. Never pass anything secret or private: no password, token, e-mail
/// or speech.
void Log(LogLevel level, const std::string& line);

inline void LogInfo(const std::string& line) { Log(LogLevel::Info, line); }
// These begin the line with what it is.
void LogWarning(const std::string& line);
void LogError(const std::string& line);

/// Sends all lines elsewhere (a test reads them); an empty function restores standard error. Returns the former target.
using LogTarget = std::function<void(LogLevel, const std::string&)>;
LogTarget SetLogTarget(LogTarget target);

}  // namespace engine
