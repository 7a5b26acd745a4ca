#include "foundation/language/ReadCSV.h"

#include <stdexcept>

#include "foundation/log/Logger.h"

namespace foundation {

bool ReadCSV::GenerateLanguageCSV(const std::string& table) {
    try {
        LanguageContainer language = LanguageContainer::FromTable(table);
        const std::string code = language.LanguageCode;
        Logger::Log(this, "[CSV]: Successfully loaded " + code +
                              " from file! SIZE: " + std::to_string(language.TextByKey.Count()));
        languages_[code] = std::move(language);
        return SetCurrentLanguageContainer(code);
    } catch (const std::exception& error) {
        Logger::LogError(this, std::string("[CSV]: Error loading the CSV file! \n") + error.what());
        return false;
    }
}

bool ReadCSV::SetCurrentLanguageContainer(const std::string& code) {
    const auto language = languages_.find(code);
    if (language == languages_.end()) return false;
    current_ = &language->second;
    return true;
}

const LanguageContainer& ReadCSV::Current() const {
    if (!current_) throw std::logic_error("No language is current.");
    return *current_;
}

}  // namespace foundation
