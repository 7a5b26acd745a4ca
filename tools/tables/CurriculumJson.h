#pragma once

#include <string>

namespace tools {

struct Curriculum;

/// The tree of lessons, member for member as a server sends it. The curriculum's id is the language.
std::string CurriculumTree(const Curriculum& curriculum, const std::string& language);

/// What stands behind the paths of the tree, by resource name: of an activity, the path of its level.
std::string CurriculumAssets(const Curriculum& curriculum);

}  // namespace tools
