#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Log.h"

namespace engine {

/// Collects what is logged, in place of standard error, while it lives.
class LogLines final {
public:
    LogLines()
        : former_(SetLogTarget([this](LogLevel level, const std::string& line) { lines_.emplace_back(level, line); })) {
    }
    ~LogLines() { SetLogTarget(std::move(former_)); }
    LogLines(const LogLines&) = delete;

    /// What was logged since the last call; errors and warnings alone when asked for.
    std::vector<std::string> Take(LogLevel lowest = LogLevel::Info) {
        std::vector<std::string> taken;
        for (const auto& [level, line] : std::exchange(lines_, {}))
            if (level >= lowest) taken.push_back(line);
        return taken;
    }

private:
    std::vector<std::pair<LogLevel, std::string>> lines_;  // the log lets one thread in at a time
    LogTarget former_;
};

}  // namespace engine
