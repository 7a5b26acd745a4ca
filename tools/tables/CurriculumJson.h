#pragma once

#include <string>

namespace tools {

struct Curriculum;
class Explanations;

/// The tree of lessons, member for member as a server sends it. The curriculum's id is the language.
/// What a lesson is told with is its first activity.
std::string CurriculumTree(const Curriculum& curriculum, const Explanations& explanations, const std::string& language);

/// What stands behind the paths of the tree, by resource name: of an activity, the path of its level or its pages.
std::string CurriculumAssets(const Curriculum& curriculum, const Explanations& explanations);

}  // namespace tools
