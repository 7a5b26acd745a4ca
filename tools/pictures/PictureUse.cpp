#include "tools/pictures/PictureUse.h"

#include <regex>
#include <sstream>

namespace tools {

std::vector<PictureUse> FindPictureUses(const std::string& source) {
    static const std::regex picture("\"([a-z0-9-]+)/([A-Za-z0-9_-]+)\"");
    std::vector<PictureUse> uses;
    std::istringstream lines(source);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        if (line.find('/') == line.npos) continue;  // most lines, and the pattern is slow
        for (std::sregex_iterator found(line.begin(), line.end(), picture), end; found != end; ++found)
            uses.push_back({number, found->str(1), found->str(2)});
    }
    return uses;
}

}  // namespace tools
