#pragma once

#include <filesystem>
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <string>

namespace tools {

class CoursePictures;
struct Course;
struct Curriculum;
class Texts;

/// What children are told before a lesson. Its texts are the pages, and their keys tell what they are:
///
///     Math.FruitSalad.Page1      as many pages as there are
///     Math.FruitSalad.Pictures   then a question: also Survey, Question or Matching
///     Math.FruitSalad.Play       the last page, which leads to the games
///
/// and the levels of the quiz games. All their pictures are drawn into one atlas for each course.
class Explanations final {
public:
    Explanations(const std::filesystem::path& content, const Curriculum& curriculum, const Texts& texts);
    ~Explanations();

    /// The pages as the app reads them, by the lesson's title. None for a lesson that isn't explained.
    const nlohmann::ordered_json* Find(const std::string& lesson) const;
    /// "explain-math-1" with the list of the pictures that the pages show.
    const std::map<std::string, std::string>& PictureLists() const { return pictureLists_; }
    /// By the level's name, such as "Games_Data/Maze/Levels/corners".
    const std::map<std::string, nlohmann::ordered_json>& Quizzes() const { return quizzes_; }

private:
    void AddQuizzes(const Course& course, const Texts& texts, CoursePictures& pictures);

    std::map<std::string, nlohmann::ordered_json> pages_, quizzes_;
    std::map<std::string, std::string> pictureLists_;
};

}  // namespace tools
