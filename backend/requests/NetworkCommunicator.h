#pragma once

#include <functional>
#include <string>

#include "backend/requests/NetworkAPI.h"
#include "backend/requests/NetworkRequest.h"
#include "backend/requests/OpenCalls.h"
#include "backend/requests/Operation.h"
#include "engine/core/Component.h"

namespace engine {
struct WebRequest;
struct WebResult;
}  // namespace engine

namespace backend {

/// Sends requests to the backend and reads their replies. Screens ask RequestCaller instead.
class NetworkCommunicator final : public engine::Component {
public:
    static constexpr char kTypeName[] = "backend::NetworkCommunicator";

    using OnEnd = std::function<void(const Outcome&)>;

    /// Ends in exactly one call of `onEnd`, unless the app ends first.
    void ReceiveRequest(NetworkRequest request, const Parameters& parameters, const OnEnd& onEnd);

    NetworkAPI servers;
    std::string parentPassword;  // of the last login; never on disk
    bool testerMode = false;     // accounts that are registered now are testers'

    // The tokens, kept on this device. Empty: none.
    std::string GetAccessToken() const;
    void SetAccessToken(const std::string& token);
    void ClearAccessToken();
    std::string GetRefreshToken() const;
    void SetRefreshToken(const std::string& token);

    /// Calls back once the platform has delivered an access token.
    void UpdateWebUserToken(const std::function<void()>& onToken);
    void WebUserTokenCallback(const std::string& token);

    /// The app and its version, as the server wants to know them.
    static std::string BuildInfo();

private:
    void Run(const Operation& operation, const Parameters& parameters, const OnEnd& onEnd);
    void CheckConnection(const OnEnd& onEnd);
    void GetFileFromS3(const std::string& path, const OnEnd& onEnd);

    void AddHeaders(engine::WebRequest& request, int headers) const;
    void Send(engine::WebRequest request, const std::function<void(const engine::WebResult&)>& onReply);

    OpenCalls calls_;
    bool webUserTokenReceived_ = false;
};

}  // namespace backend
