#include "games/english/spelling/LetterBlocks.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Shakes.h"
#include "games/english/widgets/Words.h"
#include "ui/Slab.h"

namespace english {
using namespace engine;
namespace {

constexpr float kRadius = 30, kFace = 100;

ui::SlabLook BlockLook(const Paint& paint) {
    return {.top = paint.light,
            .low = Lerp(paint.light, paint.lip, 0.25f),
            .edge = paint.lip,
            .lip = 12,
            .radius = kRadius,
            .shadow = 0.2f};
}

ui::Slab& AddFace(Object& block) {
    Object& object = block.Add("Face");
    object.GetTransform().SetPosition({0, 6}).SetSize({kFace, kFace});
    return ui::AddSlab(object, {.top = ui::color::paper, .low = ui::color::cream, .radius = 22});
}

Label& AddLetter(Object& block, const std::string& letter, const Color& ink) {
    Label& label =
        AddWords(block, letter,
                 {.name = "Letter", .size = 80, .font = ui::FontType::Black, .color = ink, .align = TextAlign::Center});
    label.GetTransform().SetPosition({0, 6}).SetSize({kFace, kFace});
    return label;
}

}  // namespace

void QuestionBlock::ShowGap(bool glows) {
    if (Answered) return;
    const Color hole = Color::Hex(0xe3c2a5);
    ground->SetLook({.top = glows ? Color::Hex(0xfff1a8) : hole,
                     .low = glows ? Color::Hex(0xffe36e) : hole,
                     .radius = kRadius,
                     .ring = Color::Hex(glows ? 0xffb400 : 0xa9634a),
                     .ringWidth = glows ? 10.f : 5});
    face->GetObject().SetActive(false);
    displayText->SetText("");
}

void QuestionBlock::Fill(const std::string& letter) {
    StopRoutines();
    Answered = true;
    ground->SetLook(BlockLook(PaintOf(paint)));
    face->GetObject().SetActive(true);
    displayText->SetText(letter);
}

void QuestionBlock::ShowWrong() { StartRoutine(Redden()); }

Routine<> QuestionBlock::Redden() {
    const Color red = Color::Hex(0xff9a86);
    ground->SetLook({.top = red, .low = red, .radius = kRadius, .ring = ui::color::coral, .ringWidth = 8});
    PunchPosition(*ground, {16, 0}, 0.4, {.vibrations = 6, .elasticity = 1});
    co_await Seconds(0.5);
    ShowGap(false);
}

QuestionBlock& AddQuestionBlock(Object& parent, const std::string& name, int paint) {
    Object& object = parent.Add(name);
    object.GetTransform().SetSize({kBlockSize, kBlockSize});
    QuestionBlock& block = object.Add<QuestionBlock>();
    block.paint = paint;
    Object& ground = object.Add("Ground");
    ground.GetTransform().SetSize({kBlockSize, kBlockSize});
    block.ground = ground.Add<ui::Slab>();
    block.face = AddFace(object);
    block.displayText = AddLetter(object, "", PaintOf(paint).ink);
    return block;
}

void AnswerBlock::OnPress(const Touch& touch) {
    if (Dragged()) return;
    finger_ = touch.finger;
    carried_ = false;
    movement_.Stop();
    GetObject().MoveToFront();
    size_.Stop();
    size_ = Scale(*this, 1.12f, 0.12);
    grip_ = GetTransform().WorldPosition() - OnCanvas(*this, touch.position);
    BeginDragAction();
}

/// Also called just before a drag ends.
void AnswerBlock::OnRelease(const Touch& touch) {
    if (touch.finger == finger_ && !touch.dragging) Rest();
}

void AnswerBlock::OnDrag(const Touch& touch) {
    if (!carried_) {
        if (Dragged() && touch.finger != finger_) return;
        finger_ = touch.finger;
        carried_ = true;
        movement_.Stop();
    }
    if (touch.finger != finger_) return;
    GetTransform().SetWorldPosition(OnCanvas(*this, touch.position) + grip_);
    DragAction();
}

void AnswerBlock::OnDragEnd(const Touch& touch) {
    if (touch.finger != finger_) return;
    EndDragAction();
    Rest();
}

void AnswerBlock::Rest() {
    finger_ = -1;
    carried_ = false;
    size_.Stop();
    size_ = Scale(*this, 1, 0.15);
    movement_ = Move(*this, home, 0.3).SetEase(Ease::OutBack);
}

void AnswerBlock::Use() { GetObject().SetActive(false); }

AnswerBlock& AddAnswerBlock(Object& tray, const std::string& letter, Vec2 place, int paint) {
    Object& object = tray.Add("Letter" + letter);
    object.GetTransform().SetPosition(place).SetSize({kBlockSize, kBlockSize});
    object.Add<ui::Slab>().SetLook(BlockLook(PaintOf(paint)));
    AddFace(object);
    AddLetter(object, letter, PaintOf(paint).ink);
    AnswerBlock& block = object.Add<AnswerBlock>();
    block.letter = letter;
    block.home = place;
    block.followsTaps = true;
    return block;
}

}  // namespace english
