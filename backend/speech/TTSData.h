#pragma once

#include <string>

namespace backend {

/// What the speech service wants to know.
struct TTSData {
    struct Input {
        std::string text;
    } input;
    struct Voice {
        std::string languageCode;  // "en-US"
        std::string name;
    } voice;
    struct AudioConfig {
        std::string audioEncoding = "MP3";
        float pitch = 1, speakingRate = 1;
    } audioConfig;

    std::string ToJson() const;
};

}  // namespace backend
