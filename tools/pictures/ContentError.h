#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>

namespace tools {

/// A mistake in a content file, told as "file:line: what is wrong".
struct ContentError : std::runtime_error {
    ContentError(const std::filesystem::path& file, int line, const std::string& what)
        : std::runtime_error(file.string() + ":" + std::to_string(line) + ": " + what) {}
};

}  // namespace tools
