#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>
#include <utility>

namespace engine {
namespace {

std::mutex mutex;  // decoders and downloads log from their own threads
LogTarget target;

const char* Prefix(LogLevel level) {
    switch (level) {
        case LogLevel::Warning:
            return "warning: ";
        case LogLevel::Error:
            return "error: ";
        case LogLevel::Info:
            break;
    }
    return "";
}

}  // namespace

void Log(LogLevel level, const std::string& line) {
    std::lock_guard lock(mutex);
    if (target) return target(level, line);
    std::fprintf(stderr, "%s%s\n", Prefix(level), line.c_str());
}

LogTarget SetLogTarget(LogTarget next) {
    std::lock_guard lock(mutex);
    return std::exchange(target, std::move(next));
}

}  // namespace engine
