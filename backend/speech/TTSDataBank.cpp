#include "backend/speech/TTSDataBank.h"

#include "foundation/log/Logger.h"

namespace backend {

void TTSDataBank::SetDataParameters(const std::string& languageCode, const std::string& voice) {
    CurrentData = TTSData{.voice = {languageCode, voice}};
    foundation::Logger::Log("backend::TTSDataBank", "TTS parameters set:\n" + CurrentData->ToJson());
}

std::string TTSDataBank::ToJson(const std::string& text) {
    if (!CurrentData) return "NO_DATA_PRESENT";
    CurrentData->input.text = text;
    return CurrentData->ToJson();
}

}  // namespace backend
