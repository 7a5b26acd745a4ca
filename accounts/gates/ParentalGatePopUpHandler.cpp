#include "accounts/gates/ParentalGatePopUpHandler.h"

#include "engine/core/Shuffle.h"
#include "engine/core/World.h"
#include "engine/layout/Grid.h"
#include "engine/show/Group.h"
#include "engine/show/Label.h"
#include "foundation/events/AppEventSystem.h"
#include "ui/Labels.h"
#include "ui/Popup.h"

namespace accounts {
using namespace engine;
using foundation::AppEventSystem;
using foundation::EventID;

void ParentalGatePopUpHandler::OnCreate() {
    for (const auto& answer : answers) answer->OnAnswerChosen.Add(*this, &ParentalGatePopUpHandler::ChooseAnswer);
    Shuffle(allQuestionInfo, GetWorld().random);
    LoadNewQuestion();
}

void ParentalGatePopUpHandler::LoadNewQuestion() {
    const ParentalGateDataObject& question = allQuestionInfo[asked_++ % allQuestionInfo.size()];
    ui::SetText(*questionText, question.question);
    Shuffle(answers, GetWorld().random);
    answers[0]->Setup(true, question.correctAnswer);
    for (std::size_t i = 0; i < question.wrongAnswers.size(); ++i)
        answers[i + 1]->Setup(false, question.wrongAnswers[i]);
}

void ParentalGatePopUpHandler::ChooseAnswer(GateAnswerButton& answer) {
    SetAnswering(false);
    answer.AnswerPressSequence().Then([this, correct = answer.IsCorrect()] { Finish(correct); });
}

void ParentalGatePopUpHandler::Finish(bool answerCorrect) {
    if (!answerCorrect) {
        LoadNewQuestion();
        return SetAnswering(true);
    }
    CallCorrectAnswer();
    AppEventSystem::Invoke(EventID::User::EnterParentalArea);
}

void ParentalGatePopUpHandler::SetAnswering(bool answering) { popup->sheet->Get<Group>()->interactive = answering; }

ParentalGatePopUpHandler& AddQuestionGate(Object& page, std::vector<ParentalGateDataObject> questions) {
    BuildScope building(page.GetWorld());
    ui::Popup& popup = MakeGateCard(page, "ParentalGate");
    ParentalGatePopUpHandler& gate = popup.GetObject().Add<ParentalGatePopUpHandler>();
    gate.popup = popup;
    gate.allQuestionInfo = std::move(questions);
    gate.questionText = ui::Text(
        *popup.sheet, {.name = "Question", .size = 72, .font = ui::FontType::Black, .align = TextAlign::Center});
    Object& grid = popup.sheet->Add("Answers");
    Grid& cells = grid.Add<Grid>();
    cells.cell = {380, 168};
    cells.columns = 2;
    cells.spacing = 32;
    cells.fitWidth = cells.fitHeight = true;
    for (int i = 0; i < 4; ++i) gate.answers.push_back(AddGateAnswer(grid, cells.cell.x));
    return gate;
}

}  // namespace accounts
