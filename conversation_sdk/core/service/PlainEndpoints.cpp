#include "conversation_sdk/core/service/PlainEndpoints.h"

#include <chrono>

#include "conversation_sdk/core/Json.h"
#include "conversation_sdk/core/telemetry/KivoLog.h"
#include "conversation_sdk/core/transport/IHttpService.h"
#include "engine/web/Address.h"

namespace kivo {
namespace {

std::string ConversationPath(const std::string& componentId, const std::string& conversationId, const char* end) {
    return "components/" + engine::PercentEncode(componentId) + "/conversations/" +
           engine::PercentEncode(conversationId) + end;
}

}  // namespace

AuthResponse AuthEndpoint::SendRequest(const AuthRequest& request, std::stop_token stop) const {
    return Json::Deserialize<AuthResponse>(
        http_->PostRequestAsync("auth/client", Json::Serialize(request), std::move(stop)));
}

std::string HealthEndpoint::SendRequest(std::stop_token stop) const {
    return http_->GetRequestAsync("health", std::move(stop));
}

std::string HealthGlobalEndpoint::SendRequest(std::stop_token stop, std::optional<float> timeoutSeconds) const {
    const auto start = std::chrono::steady_clock::now();
    std::string body = http_->GetRequestAsync("health_global", std::move(stop), timeoutSeconds);
    const auto spent = std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - start);
    KivoLog::Log("Health check global took " + std::to_string(spent.count()) + "ms");
    return body;
}

std::string InterruptEndpoint::SendRequest(const InterruptRequest& request, std::stop_token stop) const {
    const std::string body = Json::Serialize(request);
    KivoLog::Log("Interrupt request data: " + body);
    const std::string path =
        ConversationPath(request.component_id.value_or(""), request.conversation_id.value_or(""), "/interrupt");
    std::string reply = http_->PostRequestAsync(path, body, std::move(stop));
    KivoLog::Log("Interrupt request result: " + reply);
    return reply;
}

std::string ValuesEndpoint::GetValues(const std::string& componentId, const std::string& conversationId,
                                      std::stop_token stop) const {
    return http_->GetRequestAsync(ConversationPath(componentId, conversationId, "/values"), std::move(stop));
}

std::string ValuesEndpoint::PostValues(const std::string& componentId, const std::string& conversationId,
                                       const ValuesRequest& request, std::stop_token stop) const {
    return http_->PostRequestAsync(ConversationPath(componentId, conversationId, "/values"), Json::Serialize(request),
                                   std::move(stop));
}

}  // namespace kivo
