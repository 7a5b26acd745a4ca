#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Log.h"

namespace engine {

/// Collects what is logged, in place of standard error, while it lives.
class LogLines final {
public:
    LogLines() : former_(SetLogTarget([this](LogLevel, const std::string& line) { lines_.push_back(line); })) {}
    ~LogLines() { SetLogTarget(std::move(former_)); }
    LogLines(const LogLines&) = delete;

    std::vector<std::string> Take() { return std::exchange(lines_, {}); }

private:
    std::vector<std::string> lines_;  // the log lets one thread in at a time
    LogTarget former_;
};

}  // namespace engine
