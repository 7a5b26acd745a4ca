#pragma once

#include "engine/core/Component.h"
#include "engine/math/Geometry.h"

namespace minigames {
class QuizAnswer;
}

namespace minigames::Trivia {

/// One of the four answers.
class Answer final : public engine::Component {
public:
    enum class Look { Open, Plain, Right, Wrong };

    engine::Color origColor;
    engine::Ref<QuizAnswer> content;
    engine::Ref<engine::Object> tick;
    bool isCorrect = false;

    void Show(Look look);
};

Answer& AddAnswer(engine::Object& parent, const engine::Color& color, engine::Vec2 position);

}  // namespace minigames::Trivia
