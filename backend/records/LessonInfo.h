#pragma once

#include <string>
#include <vector>

namespace backend {

enum class LessonType { Normal, Challenge };
enum class LessonState { Locked, Open, Approved, Unstated };  // approved: the child has passed it

struct Activity_info {
    std::string activity_id;
    std::string activity_code;  // the scene that plays it
    std::string activity_path;  // of its data asset
    bool pass = false;          // in the lesson that runs now
};

/// One lesson of a course: a row of activities, or the challenge that ends the course.
struct LessonInfo {
    LessonType InfoType = LessonType::Normal;
    LessonState State = LessonState::Locked;
    int MyIndex = 0;  // in its course
    int Gems = 0;     // the stars earned in a challenge
    std::string Title;
    bool blocked = false;  // not published yet

    std::string LessonUID, lesson_path;
    std::vector<Activity_info> activitiesList;

    std::string challenge_id, challenge_path;
    std::string challenge_code;                      // the scene that plays it
    int challenge_star_3 = 0, challenge_star_2 = 0;  // seconds

    /// "Challenge", or the number of the lesson, counted from 1.
    std::string LessonProgress() const;
};

}  // namespace backend
