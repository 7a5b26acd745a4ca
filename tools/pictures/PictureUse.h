#pragma once

#include <string>
#include <vector>

namespace tools {

/// A text of the form "atlas/name" in a C++ source.
struct PictureUse {
    int line = 0;
    std::string atlas, name;
};

/// Every such text of one source. It may still mean something else: the caller knows which atlases there are.
std::vector<PictureUse> FindPictureUses(const std::string& source);

}  // namespace tools
