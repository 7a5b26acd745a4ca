#include "conversation_sdk/core/records/InteractWebSocketMessage.h"

#include <utility>

namespace kivo {

InteractWebSocketMessage InteractWebSocketMessage::CreateDataMessage(const InteractRequest& request) {
    return CreateDataMessage(engine::Json::parse(request.ToJson()));
}

InteractWebSocketMessage InteractWebSocketMessage::CreateDataMessage(engine::Json data) {
    return {.Type = "data", .Data = std::move(data)};
}

InteractWebSocketMessage InteractWebSocketMessage::CreateTextMessage(std::string text) {
    return {.Type = "text", .Text = std::move(text)};
}

InteractWebSocketMessage InteractWebSocketMessage::CreateAudioMessage(std::string base64Audio) {
    return {.Type = "audio", .Data = std::move(base64Audio)};
}

InteractWebSocketMessage InteractWebSocketMessage::CreateInterruptMessage() { return {.Type = "interrupt"}; }

InteractWebSocketMessage InteractWebSocketMessage::CreateVadSilencedMessage() { return {.Type = "vad_silenced"}; }

InteractWebSocketMessage InteractWebSocketMessage::CreateInputCompleteMessage() { return {.Type = "input_complete"}; }

std::string InteractWebSocketMessage::ToJson() const {
    engine::Json json = {{"type", Type}};
    if (!Data.is_null()) json["data"] = Data;
    if (Text) json["text"] = *Text;
    return engine::WriteJson(json);
}

}  // namespace kivo
