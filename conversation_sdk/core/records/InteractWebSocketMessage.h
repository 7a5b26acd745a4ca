#pragma once

#include <optional>
#include <string>

#include "conversation_sdk/core/records/InteractRequest.h"

namespace kivo {

/// One message of a turn over the WebSocket.
class InteractWebSocketMessage final {
public:
    static InteractWebSocketMessage CreateDataMessage(const InteractRequest& request);
    static InteractWebSocketMessage CreateDataMessage(engine::Json data);
    static InteractWebSocketMessage CreateTextMessage(std::string text);
    static InteractWebSocketMessage CreateAudioMessage(std::string base64Audio);
    static InteractWebSocketMessage CreateInterruptMessage();
    static InteractWebSocketMessage CreateVadSilencedMessage();
    static InteractWebSocketMessage CreateInputCompleteMessage();

    std::string ToJson() const;

    std::string Type;
    engine::Json Data;  ///< null isn't sent
    std::optional<std::string> Text;
};

}  // namespace kivo
