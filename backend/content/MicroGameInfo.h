#pragma once

#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace backend {

/// One picture, or several side by side, by their names: "explain-math-1/duck". Three ducks are three names.
using PictureRow = std::vector<std::string>;

/// A question that a child answers before it reads on. Texts are keys of the language tables.
struct MicroGameInfo {
    struct Survey {  // both are right
        PictureRow OptionA, OptionB;
    };
    struct Question {
        std::string RightAnswer;
        std::vector<std::string> WrongAnswers;
    };
    struct Pictures {
        PictureRow RightPicture;
        std::vector<PictureRow> WrongPictures;
    };
    struct Matching {
        std::vector<std::pair<std::string, std::string>> MatchingPairs;  // left, right
    };

    std::string id;  // under which it is remembered that a child has passed it
    std::variant<std::monostate, Survey, Question, Pictures, Matching> game;

    bool IsNone() const { return std::holds_alternative<std::monostate>(game); }
};

}  // namespace backend
