#pragma once

#include <filesystem>
#include <map>
#include <string>

namespace tools {

/// The named colours that all of our pictures share. An SVG uses one as fill="$leaf".
class Palette final {
public:
    /// Each line: name, colour, what it is for. A line that begins with # is a comment.
    static Palette Load(const std::filesystem::path& file);

    /// The SVG text with every $name replaced by its colour. `file` is named when a colour is unknown.
    std::string Apply(const std::string& svg, const std::filesystem::path& file) const;

private:
    std::map<std::string, std::string> colors_;
};

}  // namespace tools
