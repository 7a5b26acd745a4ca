#include "accounts/quiz/QuizPages.h"

#include "engine/core/Object.h"

namespace accounts {

void QuestionPage::OnCreate() {
    for (const QuizOption& option : options) {
        option.element->OnSelect.Add(*this, [this, option] { OnOptionSelected(option); });
        option.element->OnUnselect.Add(*this, [this, option] { OnOptionUnselected(option); });
    }
}

void QuestionPage::OnPageEnter() {
    QuizPageBase::OnPageEnter();
    nextButton->SetInteractable(!selectedOptions_.empty());
    if (autoAdvanceOnAnswer) nextButton->GetObject().SetActive(!selectedOptions_.empty());
}

void QuestionPage::OnOptionSelected(const QuizOption& option) {
    if (selectedOptions_.size() == answerLimit) selectedOptions_.front().element->Unselect();
    selectedOptions_.push_back(option);
    nextButton->SetInteractable(true);
    if (autoAdvanceOnAnswer) OnConfirm();
}

void QuestionPage::OnOptionUnselected(const QuizOption& option) {
    std::erase_if(selectedOptions_, [&](const QuizOption& selected) { return selected.element == option.element; });
    nextButton->SetInteractable(!selectedOptions_.empty());
}

void QuestionPage::OnConfirm() {
    std::string answer;
    for (const QuizOption& selected : selectedOptions_) answer += (answer.empty() ? "" : ", ") + selected.option;
    OnAnswer.Raise(pageName, answer);
}

}  // namespace accounts
