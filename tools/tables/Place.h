#pragma once

#include <filesystem>
#include <string>

namespace tools {

/// Where in the content files something was written.
struct Place {
    std::filesystem::path file;
    int line = 0;

    /// Throws a ContentError.
    [[noreturn]] void Fail(const std::string& what) const;

    /// "math.table:12"
    std::string Text() const;
};

}  // namespace tools
