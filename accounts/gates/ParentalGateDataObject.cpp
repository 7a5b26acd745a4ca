#include "accounts/gates/ParentalGateDataObject.h"

#include "ui/Language.h"

namespace accounts {

std::vector<ParentalGateDataObject> ParentalGateDataObject::All(const ui::Language& language) {
    std::vector<ParentalGateDataObject> questions;
    for (int number = 1;; ++number) {
        const std::string key = "Gate." + std::to_string(number);
        if (!language.Find(key)) return questions;
        questions.push_back({key, key + ".Right", {key + ".Wrong1", key + ".Wrong2", key + ".Wrong3"}});
    }
}

}  // namespace accounts
