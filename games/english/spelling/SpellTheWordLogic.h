#pragma once

#include <vector>

#include "games/english/flow/MinigameLogic.h"

namespace english {

class AnswerBlock;
class Cat;
class QuestionBlock;
struct QuestionAnswerPair;

/// Words with gaps, and letters that are dragged into them.
class SpellTheWordLogic final : public MinigameLogic {
public:
    engine::Ref<engine::Object> words, tray;  // where the rounds are built
    engine::Ref<Cat> cat;

    void ShowIntro();

private:
    void OnStart() override;
    void StartRound();
    void AddWord(int row, const QuestionAnswerPair& pair);
    void AddLetters(const std::vector<std::string>& letters);
    QuestionBlock* GapUnder(const AnswerBlock& letter) const;
    void ShowGapUnder(const AnswerBlock& letter);
    void Drop(AnswerBlock& letter);
    engine::Routine<> ShowTheWay();
    engine::Routine<> EndRound();

    std::vector<engine::Ref<QuestionBlock>> gaps_;
    int blanksLeft_ = -1;
    std::size_t round_ = 0;
};

MinigameLogic& BuildSpelling(engine::Object& screen, MinigameServices& services, const MinigameInfo& info);

}  // namespace english
