#include "conversation_sdk/core/turns/Authentication.h"

#include "conversation_sdk/core/KivoSDKException.h"
#include "conversation_sdk/core/service/Stopwatch.h"
#include "conversation_sdk/core/telemetry/TelemetryService.h"
#include "conversation_sdk/core/transport/IHttpService.h"
#include "conversation_sdk/core/transport/WebSocketService.h"

namespace kivo {

Authentication::Authentication(KivoSDKSettings& settings, KivoApiServiceV2& api, const Transports& transports,
                               std::string userId)
    : settings_(settings), api_(api), transports_(transports), userId_(std::move(userId)) {}

std::string Authentication::GetBearerToken() const {
    std::lock_guard lock(mutex_);
    return settings_.bearerToken;
}

AuthResponse Authentication::Auth(const std::string& userId, const std::string& clientId,
                                  const std::string& clientSecret, std::stop_token stop) {
    return api_.Auth({.client_id = clientId, .client_secret = clientSecret, .user_id = userId}, std::move(stop));
}

void Authentication::Authenticate(std::stop_token stop) {
    try {
        const Stopwatch stopwatch;
        const std::string token = Auth(userId_, settings_.clientId, settings_.clientSecret, std::move(stop)).auth_token;
        {
            std::lock_guard lock(mutex_);
            settings_.bearerToken = token;
        }
        transports_.http->SetAuthToken(token);
        transports_.webSocket->SetBearerToken(token);
        isAuthenticated_ = true;

        const float milliseconds = stopwatch.Milliseconds();
        TelemetryService::SetAuthRTT(milliseconds);
        transports_.SetCustomHeader("X-Log-auth-rtt", ToText(milliseconds));
        KivoLog::Log("Auth RTT: " + ToText(milliseconds));
    } catch (const std::exception& error) {
        KivoLog::LogError(std::string("Auth failed: ") + error.what());
        isAuthenticated_ = false;
        throw;
    }
}

void Authentication::Ensure(std::stop_token stop) {
    if (isAuthenticated_) return;
    {
        std::unique_lock lock(mutex_);
        if (!freed_.wait(lock, stop, [this] { return !isAsking_; })) throw Cancelled();
        isAsking_ = true;
    }
    const auto free = [this] {
        std::lock_guard lock(mutex_);
        isAsking_ = false;
        freed_.notify_one();
    };
    try {
        if (!isAuthenticated_) Authenticate(std::move(stop));
    } catch (...) {
        free();
        throw;
    }
    free();
    if (!isAuthenticated_) throw KivoSDKException("Failed to authenticate with the server.");
}

}  // namespace kivo
