#include "conversation_sdk/core/service/Transports.h"

#include "conversation_sdk/core/transport/IHttpService.h"
#include "conversation_sdk/core/transport/WebSocketService.h"

namespace kivo {

void Transports::SetCustomHeader(const std::string& key, const std::string& value) const {
    http->SetHeader(key, value);
    webSocket->SetHeader(key, value);
}

}  // namespace kivo
