#include "accounts/gates/GateAnswerButton.h"

#include "engine/core/World.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Shakes.h"
#include "engine/show/Label.h"
#include "engine/widgets/Button.h"
#include "ui/ButtonLook.h"
#include "ui/Buttons.h"
#include "ui/Labels.h"
#include "ui/SoundEffects.h"

namespace accounts {
using namespace engine;

void GateAnswerButton::OnCreate() {
    GetObject().Get<Button>()->onClick.Add(*this, [this] { OnAnswerChosen.Raise(*this); });
}

void GateAnswerButton::Setup(bool correct, const std::string& answer) {
    isCorrect_ = correct;
    GetObject().SetName(correct ? "RightAnswer" : "WrongAnswer");
    GetObject().Get<ui::ButtonLook>()->SetTone(ui::tone::answer);
    ui::SetText(*GetObject().GetInChildren<Label>(true), answer);
}

Tween GateAnswerButton::AnswerPressSequence() {
    GetObject().Get<ui::ButtonLook>()->SetTone(isCorrect_ ? ui::tone::go : ui::tone::stop);
    GetWorld().System<ui::SoundEffects>().Play(isCorrect_ ? "ui/success" : "ui/wrong");
    const Tween movement = isCorrect_ ? PunchPosition(*this, {0, 26}, 0.5, {.vibrations = 4, .elasticity = 0.3f})
                                      : PunchPosition(*this, {24, 0}, 0.6, {.vibrations = 6});
    return Sequence(*this).Append(movement);
}

GateAnswerButton& AddGateAnswer(Object& parent, float width) {
    BuildScope building(parent.GetWorld());
    Button& button = ui::AnswerButton(parent, {.name = "Answer", .text = " ", .width = width, .sound = ""});
    return button.GetObject().Add<GateAnswerButton>();
}

}  // namespace accounts
