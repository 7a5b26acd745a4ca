#pragma once

#include <optional>
#include <string>

#include "backend/speech/TTSData.h"

namespace backend {

/// The voice of the app, and the text that it reads.
class TTSDataBank final {
public:
    static inline std::optional<TTSData> CurrentData;  // none: there is no voice yet

    static void SetDataParameters(const std::string& languageCode, const std::string& voice);
    /// The request for a text. Without a voice it is one that the service refuses.
    static std::string ToJson(const std::string& text);
};

}  // namespace backend
