#include "games/english/falling/TargetBar.h"

#include "engine/core/World.h"
#include "engine/motion/Shakes.h"
#include "games/english/lesson/EnglishText.h"
#include "games/english/lesson/MinigamesJsonParser.h"
#include "games/english/widgets/Words.h"
#include "ui/Slab.h"

namespace english {
using namespace engine;
using Variant = FallingRound::Variant;
namespace {

constexpr float kBlock = 104, kWordBlock = 200;

Label& AddText(Object& parent, const std::string& text, float size) {
    return AddWords(parent, text,
                    {.name = "Target",
                     .size = size,
                     .font = ui::FontType::Black,
                     .align = TextAlign::Center,
                     .wrap = false,
                     .smallestSize = 30});
}

}  // namespace

void TargetBar::Show(const FallingRound& round, const VocabularyResource& vocabulary) {
    BuildScope building(GetWorld());
    StopRoutines();
    variant_ = round.variant;
    questionParent->DestroyChildren();
    blocks_.clear();
    if (variant_ == Variant::Pictures)
        AddText(*questionParent, ToTitle(round.word), 80);
    else
        AddWordPicture(*questionParent, vocabulary, round.word, 120);
    if (variant_ == Variant::Letters)
        for (const char letter : round.masked) AddBlock(std::string(1, letter));
    else
        for (int i = 0; i < round.targetScore; ++i) AddBlock({MinigamesJsonParser::BLANK_CHAR});
}

void TargetBar::AddBlock(const std::string& letter) {
    Object& object = questionParent->Add("Block");
    object.GetTransform().SetSize({variant_ == Variant::Words ? kWordBlock : kBlock, kBlock});
    object.Add<ui::Slab>().touchable = false;
    Block& block = blocks_.emplace_back(Block{object});
    if (letter[0] == MinigamesJsonParser::BLANK_CHAR) return ShowEmpty(block, false);
    block.filled = true;
    object.Get<ui::Slab>()->SetLook(ui::Flat(ui::color::mist, 26));
    AddText(object, letter, 68).GetTransform().SetSize({kBlock, kBlock});
}

void TargetBar::ShowEmpty(Block& block, bool wrong) {
    const Color face = Color::Hex(wrong ? 0xffd2c8 : 0xf1f3fd);
    block.object->Get<ui::Slab>()->SetLook({.top = face,
                                            .low = face,
                                            .radius = 26,
                                            .ring = wrong ? ui::color::coral : Color::Hex(0xbcb8da),
                                            .ringWidth = 5});
}

void TargetBar::SetBlockFilled(int blockIndex, const std::string& answer, const VocabularyResource& vocabulary) {
    Block& block = blocks_[std::size_t(blockIndex)];
    if (std::exchange(block.filled, true)) return;
    BuildScope building(GetWorld());
    const Color face = Color::Hex(0xd6f7de);
    block.object->Get<ui::Slab>()->SetLook(ui::Flat(face, 26));
    if (variant_ == Variant::Pictures)
        AddWordPicture(*block.object, vocabulary, answer, 84);
    else
        AddText(*block.object, variant_ == Variant::Words ? ToTitle(answer) : answer, 68)
            .GetTransform()
            .SetSize(block.object->GetTransform().Size() - Vec2{20, 0});
    PunchScale(*block.object, {0.25f, 0.25f}, 0.4, {.vibrations = 4, .elasticity = 0.6f});
}

void TargetBar::ShowWrong() { StartRoutine(Redden()); }

Routine<> TargetBar::Redden() {
    for (const bool wrong : {true, false}) {
        for (Block& block : blocks_)
            if (!block.filled) ShowEmpty(block, wrong);
        if (wrong) co_await Seconds(0.5);
    }
}

}  // namespace english
