#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>

namespace tools {

class CoursePictures;
struct Place;
class Texts;

// The levels of the quiz games. The keys of their texts tell what they are:
//
//     Maze.corners.3          a question, counted from 1
//     Maze.corners.3.Right    its answer
//     Maze.corners.3.Wrong1   others: one in the maze, three in the duel
//
// What stands beside an answer is shown with it. `user` is the line that names the level.

nlohmann::ordered_json MakeMazeLevel(const std::string& name, const Place& user, const Texts& texts,
                                     CoursePictures& pictures);
nlohmann::ordered_json MakeTriviaLevel(const std::string& name, const Place& user, const Texts& texts,
                                       CoursePictures& pictures);

}  // namespace tools
