#include "conversation_sdk/core/transport/WebSocketService.h"

#include <stdexcept>

#include "conversation_sdk/core/KivoSDKException.h"
#include "conversation_sdk/core/service/Stopwatch.h"
#include "conversation_sdk/core/telemetry/KivoLog.h"
#include "conversation_sdk/core/telemetry/LineForLog.h"
#include "conversation_sdk/core/transport/WebSocketConnection.h"
#include "engine/core/Log.h"

namespace kivo {
namespace {

std::string WithSocketScheme(const std::string& host) {
    if (host.starts_with("https://")) return "wss://" + host.substr(8);
    if (host.starts_with("http://")) return "ws://" + host.substr(7);
    return host;
}

}  // namespace

WebSocketService::WebSocketService(const std::string& host, std::string bearerToken)
    : host_(WithSocketScheme(host)), bearerToken_(std::move(bearerToken)) {}

WebSocketService::~WebSocketService() = default;

void WebSocketService::SetBearerToken(std::string bearerToken) {
    std::lock_guard lock(mutex_);
    bearerToken_ = std::move(bearerToken);
}

void WebSocketService::SetHeader(const std::string& key, std::string value) {
    std::lock_guard lock(mutex_);
    headers_[key] = std::move(value);
}

WebSocketService::ConnectionState WebSocketService::State() const {
    const auto connection = Current();
    return connection ? connection->GetState() : ConnectionState::Closed;
}

void WebSocketService::Connect(const std::string& endPointUrl, std::stop_token stop) {
    const std::string address = host_ + "/" + endPointUrl;
    engine::LogInfo("[WS] Connecting to " + address);
    const Stopwatch stopwatch;
    std::shared_ptr<WebSocketConnection> former, connection;
    {
        std::lock_guard lock(mutex_);
        WebSocketConnection::Headers headers{{"Authorization", "Bearer " + bearerToken_}};
        for (const auto& [name, value] : headers_) headers[name] = value;
        connection = std::make_shared<WebSocketConnection>(address, std::move(headers));
        former = std::exchange(connection_, connection);
    }
    if (former && former->GetState() == ConnectionState::Open) {
        engine::LogError("[WS] Still open!");
        former->Close();
    }
    try {
        connection->AwaitOpen(std::move(stop));
    } catch (const ConnectionError& error) {
        KivoLog::LogError("[WS] WebSocket error after " + std::to_string(int(stopwatch.Milliseconds())) +
                          "ms: " + error.what() + " url: " + address);
        throw;
    }
    KivoLog::Log("[WS] Time Connected in " + std::to_string(int(stopwatch.Milliseconds())) + "ms");
}

std::pair<Headers, Sequence<std::string>> WebSocketService::PostStreamingRequestStreamedAsyncV2(
    Sequence<std::string> requestStream, std::stop_token stop) {
    const auto connection = Current();
    if (!connection || connection->GetState() != ConnectionState::Open)
        throw std::logic_error("[WebSocket] WebSocket is not connected");
    connection->SendAll(std::move(requestStream), stop);
    return {Headers(), ReceiveStreamingResponse(std::move(stop))};
}

Sequence<std::string> WebSocketService::ReceiveStreamingResponse(std::stop_token stop) {
    return [connection = Current(), stop = std::move(stop)]() -> std::optional<std::string> {
        auto message = connection ? connection->Receive(stop) : std::nullopt;
        if (message)
            engine::LogInfo("[WS] <-- Received message: " + Outline(*message));
        else if (connection && stop.stop_requested())
            connection->Close();
        return message;
    };
}

void WebSocketService::Close() {
    const Stopwatch stopwatch;
    const auto connection = Current();
    if (!connection || connection->GetState() != ConnectionState::Open) return;
    connection->Close();
    KivoLog::Log("[WS] Time Closed in " + std::to_string(int(stopwatch.Milliseconds())) + "ms");
}

std::shared_ptr<WebSocketConnection> WebSocketService::Current() const {
    std::lock_guard lock(mutex_);
    return connection_;
}

}  // namespace kivo
