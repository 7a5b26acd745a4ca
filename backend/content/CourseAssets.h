#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "backend/content/InstructionInfo.h"
#include "engine/data/JsonForward.h"

namespace engine {
class World;
}

namespace backend {

/// What comes with the app for one activity.
struct LessonActivityData {
    std::string path;  // of the level, for the activity's game
    std::vector<InstructionInfo> allInstructions;
};

/// The course content that came with the app: a file "curriculum/assets.json" of
///
///     "Courses Data/Math/Course 1/Lesson 1/Activity 1": {"path": "Games_Data/Maze/Levels/corners", "instructions": [
///         {"headline": "Maze.Title", "body": "Maze.Hint", "image": ["covers/coding"]},
///         {"headline": "Maze.Title", "body": "Maze.Luck", "buddy": "Happy"},
///         {"body": "Maze.Which", "microGame": {"kind": "Question", "right": "Maze.Left", "wrong": ["Maze.Right"]}}]}
///
/// Courses and lessons have entries, too.
class CourseAssets final {
public:
    explicit CourseAssets(engine::World& world);

    bool Has(const std::string& name) const { return assets_.contains(name); }
    /// None when it isn't there; the log then has its name.
    const LessonActivityData* Find(const std::string& name) const;

private:
    std::unordered_map<std::string, LessonActivityData> assets_;
};

}  // namespace backend
