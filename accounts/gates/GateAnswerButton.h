#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/motion/Tween.h"

namespace engine {
class Object;
}

namespace accounts {

/// One of the answers to a gate's question.
class GateAnswerButton final : public engine::Component {
public:
    engine::Signal<GateAnswerButton&> OnAnswerChosen;

    void Setup(bool correct, const std::string& answer);
    bool IsCorrect() const { return isCorrect_; }
    /// A right answer jumps, a wrong one shakes its head.
    engine::Tween AnswerPressSequence();

private:
    void OnCreate() override;

    bool isCorrect_ = false;
};

GateAnswerButton& AddGateAnswer(engine::Object& parent, float width);

}  // namespace accounts
