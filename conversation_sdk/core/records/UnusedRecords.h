#pragma once

#include <optional>
#include <string>

#include "conversation_sdk/core/records/InteractRequest.h"
#include "conversation_sdk/core/records/Subtitles.h"

// The rest of the service's model, for which the app has no use yet.

namespace kivo {

struct Game {
    std::string id, name, description;
};

struct Persona {
    std::string name, id;
};

struct ConversationMessage {
    bool with_audio = false;
};

struct ConversationMessageText : ConversationMessage {
    std::string text;
};

struct ConversationMessageRequest {
    std::string text;
    bool with_audio = false;
    std::string type;
    std::string value;
    std::optional<InteractRequest::LLMSettings> llm_settings;
};

struct ConversationMessageResponseModel {
    std::string type, audio, text;
    std::optional<Subtitles> subtitles;
    engine::Json value;
    std::string name, insight;
};

}  // namespace kivo
