#pragma once

#include <vector>

#include "engine/core/Random.h"
#include "games/minigames/trivia/TriviaDataObject.h"

namespace minigames::Trivia {

inline constexpr int kQuestions = 6;  // of a whole duel; a shorter one asks for less in proportion

enum class Result { Won, Draw, Lost };

/// Which questions the guest will answer rightly: three, four or five of six.
std::vector<bool> ChooseAllOpponentAnswers(Difficulty difficulty, int questions, engine::Random& random);

/// The child wins with more right answers than the guest, if they are as many as required. A tie is a draw only from
/// four right answers on.
Result Judge(int player, int opponent, int questions, int minimumCorrectAnswersRequired);

/// In a challenge the duel ends when the child has fallen too far behind. Questions count from 0.
bool IsHopeless(int question, int player);

}  // namespace minigames::Trivia
