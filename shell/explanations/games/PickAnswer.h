#pragma once

#include <string>

#include "shell/explanations/games/MicroGame.h"

namespace shell {

class AnswerTile;

/// Several answers of which one is right; in a survey all are.
class PickAnswer final : public MicroGame {
public:
    /// `burst` is the picture that celebrates a right one.
    void Add(AnswerTile& tile, bool right, const std::string& burst = "ui/gold-star");

private:
    void Choose(AnswerTile& tile, bool right, const std::string& burst);
};

}  // namespace shell
