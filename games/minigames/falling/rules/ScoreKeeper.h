#pragma once

#include <algorithm>

namespace minigames::FallingObjects {

/// Counts the catches of one round.
class ScoreKeeper final {
public:
    int OnCorrectAnswerAdd = 1, OnWrongAnswerSubtract = 1;
    int targetScore = 0;  // what it takes to pass

    void Restart() { score_ = 0; }
    void CountCorrect() { score_ += OnCorrectAnswerAdd; }
    void CountWrong() { score_ = std::max(0, score_ - OnWrongAnswerSubtract); }

    int Score() const { return score_; }
    bool Passed() const { return score_ >= targetScore; }
    /// How much of the way to the target is done.
    float PartOfTarget() const { return Passed() ? 1 : float(score_) / float(targetScore); }

private:
    int score_ = 0;
};

}  // namespace minigames::FallingObjects
