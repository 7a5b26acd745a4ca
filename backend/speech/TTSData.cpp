#include "backend/speech/TTSData.h"

#include "engine/data/Json.h"

namespace backend {

std::string TTSData::ToJson() const {
    return engine::WriteJson({{"input", {{"text", input.text}}},
                              {"voice", {{"languageCode", voice.languageCode}, {"name", voice.name}}},
                              {"audioConfig",
                               {{"audioEncoding", audioConfig.audioEncoding},
                                {"pitch", audioConfig.pitch},
                                {"speakingRate", audioConfig.speakingRate}}}});
}

}  // namespace backend
