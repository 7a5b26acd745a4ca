#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/core/Log.h"

namespace foundation {

/// Catches the log lines of a test.
class LogLines final {
public:
    ~LogLines() { engine::SetLogTarget(former_); }
    /// What was logged since the last call; errors and warnings alone when asked for.
    std::vector<std::string> Take(engine::LogLevel lowest = engine::LogLevel::Info) {
        std::vector<std::string> taken;
        for (const auto& [level, line] : lines_)
            if (level >= lowest) taken.push_back(line);
        lines_.clear();
        return taken;
    }

private:
    std::vector<std::pair<engine::LogLevel, std::string>> lines_;
    engine::LogTarget former_ = engine::SetLogTarget(
        [this](engine::LogLevel level, const std::string& line) { lines_.emplace_back(level, line); });
};

using Lines = std::vector<std::string>;

}  // namespace foundation
