#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>
#include <utility>

namespace engine {
namespace {

std::mutex mutex;  // decoders and downloads log from their own threads
LogTarget target;

void Write(LogLevel level, const char* prefix, const std::string& line) {
    std::lock_guard lock(mutex);
    if (target) return target(level, line);
    std::fprintf(stderr, "%s%s\n", prefix, line.c_str());
}

}  // namespace

void Log(LogLevel level, const std::string& line) { Write(level, "", line); }
void LogWarning(const std::string& line) { Write(LogLevel::Warning, "warning: ", line); }
void LogError(const std::string& line) { Write(LogLevel::Error, "error: ", line); }

LogTarget SetLogTarget(LogTarget next) {
    std::lock_guard lock(mutex);
    return std::exchange(target, std::move(next));
}

}  // namespace engine
