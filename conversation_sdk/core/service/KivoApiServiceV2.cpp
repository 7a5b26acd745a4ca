#include "conversation_sdk/core/service/KivoApiServiceV2.h"

#include "conversation_sdk/core/service/Ids.h"
#include "conversation_sdk/core/telemetry/LineForLog.h"
#include "conversation_sdk/core/transport/IHttpService.h"
#include "engine/core/Log.h"

namespace kivo {
namespace {

/// The lines of a request up to their end mark, which isn't sent.
Sequence<std::string> UpToTheEnd(Sequence<std::string> lines) {
    return [lines = std::move(lines)]() -> std::optional<std::string> {
        auto line = lines();
        if (!line || *line == kEndOfStream) return {};
        if (KivoLog::IsShouldLog(KivoLog::LogLevel::Debug)) KivoLog::Log("Sending request line: " + LineForLog(*line));
        return line;
    };
}

std::string Logged(const char* what, std::string reply) {
    KivoLog::Log(what + reply);
    return reply;
}

constexpr const char* kResult = "[KivoServerService] Request result ";

}  // namespace

KivoApiServiceV2::KivoApiServiceV2(const KivoSDKSettings& settings, const Transports& transports)
    : transports_(transports),
      authEndpoint_(transports.http),
      interactEndpoint_(settings, transports),
      interactLinesEndpoint_(settings, transports),
      interactLinesWebSocketsEndpoint_(settings, transports),
      healthEndpoint_(transports.http),
      healthGlobalEndpoint_(transports.http),
      valuesEndpoint_(transports.http),
      interruptEndpoint_(transports.http) {}

InteractReply KivoApiServiceV2::Interact(const InteractRequest& request, const std::string& componentId,
                                         std::stop_token stop, const ActivityRef& interactActivity) {
    BeginSession();
    const std::string json = request.ToJson();
    KivoLog::Log("Interact request data: " + json);
    auto reply = interactEndpoint_.SendRequest(json, componentId, std::move(stop), interactActivity);
    KivoLog::Log("Interact result: ");
    return reply;
}

InteractReply KivoApiServiceV2::InteractLinesStreaming(Sequence<std::string> requestStream,
                                                       const std::string& componentId, std::stop_token stop,
                                                       const ActivityRef& interactActivity) {
    BeginSession();
    KivoLog::Log("Starting InteractLines streaming request");
    auto reply = interactLinesEndpoint_.SendStreamingRequest(UpToTheEnd(std::move(requestStream)), componentId,
                                                             std::move(stop), interactActivity);
    KivoLog::Log("InteractLines stream completed");
    return reply;
}

InteractReply KivoApiServiceV2::InteractLinesStreamingWebSockets(Sequence<std::string> requestStream,
                                                                 const std::string& componentId, std::stop_token stop) {
    BeginSession();
    KivoLog::Log("Starting InteractLinesWebSockets streaming request");
    auto reply = interactLinesWebSocketsEndpoint_.SendStreamingRequest(UpToTheEnd(std::move(requestStream)),
                                                                       componentId, std::move(stop), nullptr);
    KivoLog::Log("InteractLines stream completed");
    return reply;
}

std::string KivoApiServiceV2::Health(std::stop_token stop) {
    return Logged(kResult, healthEndpoint_.SendRequest(std::move(stop)));
}

std::string KivoApiServiceV2::HealthGlobal(std::stop_token stop, std::optional<float> timeoutSeconds) {
    return Logged(kResult, healthGlobalEndpoint_.SendRequest(std::move(stop), timeoutSeconds));
}

std::string KivoApiServiceV2::GetConversationValues(const std::string& componentId, const std::string& conversationId,
                                                    std::stop_token stop) {
    return Logged("GetValues result: ", valuesEndpoint_.GetValues(componentId, conversationId, std::move(stop)));
}

std::string KivoApiServiceV2::PostConversationValues(const ValuesRequest& request, const std::string& componentId,
                                                     const std::string& conversationId, std::stop_token stop) {
    return Logged("PostValues result: ",
                  valuesEndpoint_.PostValues(componentId, conversationId, request, std::move(stop)));
}

AuthResponse KivoApiServiceV2::Auth(const AuthRequest& request, std::stop_token stop) {
    AuthResponse response = authEndpoint_.SendRequest(request, std::move(stop));
    KivoLog::Log("Auth result: AuthResponse");
    return response;
}

std::string KivoApiServiceV2::Interrupt(const InterruptRequest& request, std::stop_token stop) {
    return Logged(kResult, interruptEndpoint_.SendRequest(request, std::move(stop)));
}

void KivoApiServiceV2::BeginSession() {
    std::lock_guard lock(mutex_);
    if (!sessionId_.empty()) return;
    sessionId_ = MillisecondsNow() + "_" + NewGuid();
    transports_.http->SetHeader("X-Session-ID", sessionId_);
    transports_.http->SetHeader("X-Log-Session-Id", sessionId_);
    engine::LogInfo("Session - Start new session with sessionID: " + sessionId_);
}

void KivoApiServiceV2::EndSession() {
    std::lock_guard lock(mutex_);
    sessionId_.clear();
    transports_.http->SetHeader("X-Session-ID", "");
    transports_.http->SetHeader("X-Log-Session-Id", "");
    engine::LogInfo("Session - End");
}

void KivoApiServiceV2::Dispose() { transports_.http->Dispose(); }

}  // namespace kivo
