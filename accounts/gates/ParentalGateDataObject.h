#pragma once

#include <array>
#include <string>
#include <vector>

namespace ui {
class Language;
}

namespace accounts {

/// A question that an adult answers at once and a seven-year-old can't. All are keys of the language tables.
struct ParentalGateDataObject {
    std::string question, correctAnswer;
    std::array<std::string, 3> wrongAnswers;

    /// Those of the language tables: "Gate.1", "Gate.1.Right", "Gate.1.Wrong1", and so on.
    static std::vector<ParentalGateDataObject> All(const ui::Language& language);
};

}  // namespace accounts
