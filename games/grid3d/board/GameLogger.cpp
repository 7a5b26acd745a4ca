#include "games/grid3d/board/GameLogger.h"

#include "foundation/log/Logger.h"

namespace grid3d {
using foundation::Logger;
namespace {

constexpr char kCaller[] = "grid3d::GameLogger";

}  // namespace

void GameLogger::AddToLog(const std::string& message) {
    if (logAll) Logger::Log(kCaller, "[" + std::to_string(++logMsgsCount) + "] " + message);
}

void GameLogger::AddWarningToLog(const std::string& message) {
    if (logAll) Logger::LogWarning(kCaller, message);
}

void GameLogger::AddErrorToLog(const std::string& message) { Logger::LogError(kCaller, message); }

}  // namespace grid3d
