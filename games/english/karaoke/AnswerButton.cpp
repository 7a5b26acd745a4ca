#include "games/english/karaoke/AnswerButton.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Shakes.h"
#include "engine/widgets/Button.h"
#include "games/english/widgets/Words.h"
#include "ui/Slab.h"

namespace english {
using namespace engine;
namespace {

constexpr Vec2 kSize{264, 246};

}  // namespace

void AnswerButton::Nudge() {
    movement_.Finish();
    movement_ = PunchScale(*look, {0.05f, -0.05f}, 0.25, {.vibrations = 3, .elasticity = 0.5f});
}

void AnswerButton::PlayCorrectAnimation() {
    movement_.Finish();
    ShowFace(ui::color::leaf, 12);
    movement_ = Sequence(*this)
                    .Append(Move(*look, {0, 25}, 0.25))
                    .Join(PunchRotation(*look, 12, 0.25, {.vibrations = 4, .elasticity = 1}))
                    .Append(Move(*look, {}, 0.25));
}

void AnswerButton::PlayWrongAnimation() {
    movement_.Finish();
    ShowFace(ui::color::coral, 12);
    movement_ = ShakePosition(*look, {35, 4}, 0.5, {.vibrations = 10, .randomness = 50});
}

void AnswerButton::ResetSequence() { ShowFace({}, 0); }

void AnswerButton::ShowFace(const Color& ring, float ringWidth) {
    const Paint& colors = PaintOf(paint);
    face->SetLook({.top = colors.light,
                   .low = colors.light,
                   .edge = colors.lip,
                   .lip = 14,
                   .radius = 48,
                   .shadow = 0.2f,
                   .ring = ring,
                   .ringWidth = ringWidth});
}

AnswerButton& AddAnswerButton(Object& parent, const VocabularyResource& vocabulary, const std::string& answer,
                              int paint, std::function<void(AnswerButton&)> onPress) {
    Object& object = parent.Add("Answer-" + answer);
    object.GetTransform().SetSize(kSize);
    AnswerButton& choice = object.Add<AnswerButton>();
    choice.assignedAnswer = answer;
    choice.paint = paint;
    Object& look = object.Add("Look");
    look.GetTransform().SetSize(kSize);
    choice.look = look;
    choice.face = look.Add<ui::Slab>();
    choice.ResetSequence();
    AddWordPicture(look, vocabulary, answer, 132, {0, 42});
    Label& word = AddWords(look, answer,
                           {.name = "Word",
                            .size = 54,
                            .font = ui::FontType::Black,
                            .align = TextAlign::Center,
                            .wrap = false,
                            .smallestSize = 34});
    word.GetTransform().SetPosition({0, -64}).SetSize({kSize.x - 24, 70});
    object.Add<Button>().onClick.Bind([&choice, onPress = std::move(onPress)] { onPress(choice); });
    return choice;
}

}  // namespace english
