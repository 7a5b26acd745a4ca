#pragma once

#include <string>

#include "foundation/helpers/PersistentManager.h"
#include "foundation/language/ReadCSV.h"

namespace foundation {

/// Knows the language that the app speaks, and whether its texts are there yet.
class LocalizationResolver final : public PersistentManager<LocalizationResolver> {
public:
    /// The code of the language that is loaded or on its way, such as "US_en".
    static inline std::string GameLanguage = "NOT_SET";

    bool ResolverReady = false;
    ReadCSV readCSV;

    static bool LocalizationReady() { return Instance() && Instance()->ResolverReady; }

    /// "no words" for a key without a text.
    std::string GetTranslationFromCode(const std::string& key) const {
        const std::string* text = readCSV.GetStringFromKey(key);
        return text ? *text : "no words";
    }
};

}  // namespace foundation
