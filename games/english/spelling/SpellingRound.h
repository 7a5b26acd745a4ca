#pragma once

#include <string>
#include <vector>

namespace engine {
class Random;
}

namespace english {

/// "C_T" and "CAT"
struct QuestionAnswerPair {
    std::string Question, Answer;
};

/// What is spelled at a time, read from C_T:CAT/D_G:DOG,A:O:E
struct SpellingRound {
    std::vector<QuestionAnswerPair> currentPairs;
    std::vector<std::string> options;  // the wrong letters

    static SpellingRound Read(const std::string& text);

    /// So many letters in a random order, first of all those that are missing. Random ones fill up what the lesson
    /// lacks.
    std::vector<std::string> DrawLetters(std::size_t blocks, engine::Random& random) const;
};

}  // namespace english
