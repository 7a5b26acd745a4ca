#pragma once

#include <string>

#include "foundation/helpers/PersistentManager.h"

namespace foundation {

/// Knows the language that the app speaks, and whether its texts are there yet.
class LocalizationResolver final : public PersistentManager<LocalizationResolver> {
public:
    /// The code of the language that is loaded or on its way, such as "US_en".
    static inline std::string GameLanguage = "NOT_SET";

    bool ResolverReady = false;

    static bool LocalizationReady() { return Instance() && Instance()->ResolverReady; }
};

}  // namespace foundation
