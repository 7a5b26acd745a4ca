#include "tools/pictures/Palette.h"

#include <algorithm>
#include <fstream>
#include <sstream>

#include "tools/pictures/ContentError.h"

namespace tools {

Palette Palette::Load(const std::filesystem::path& file) {
    std::ifstream lines(file);
    if (!lines) throw ContentError(file, 0, "the palette cannot be read");
    Palette palette;
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        std::istringstream words(line);
        std::string name, color;
        if (!(words >> name) || name[0] == '#') continue;
        words >> color;
        if (color.size() != 7 || color[0] != '#' || color.find_first_not_of("0123456789abcdefABCDEF", 1) != color.npos)
            throw ContentError(file, number, "expected a name and a colour such as #ffc93c");
        palette.colors_[name] = color;
    }
    return palette;
}

std::string Palette::Apply(const std::string& svg, const std::filesystem::path& file) const {
    std::string result;
    std::size_t from = 0;
    for (std::size_t at; (at = svg.find('$', from)) != svg.npos;) {
        const std::size_t end =
            std::min(svg.size(), svg.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-", at + 1));
        const std::string name = svg.substr(at + 1, end - at - 1);
        const auto color = colors_.find(name);
        if (color == colors_.end()) {
            const auto line = 1 + std::count(svg.begin(), svg.begin() + std::ptrdiff_t(at), '\n');
            throw ContentError(file, int(line), "the palette has no colour \"" + name + "\"");
        }
        result.append(svg, from, at - from).append(color->second);
        from = end;
    }
    return result.append(svg, from);
}

}  // namespace tools
