#include "backend/requests/NetworkCommunicator.h"

#include <algorithm>

#include "backend/requests/ConnectionResults.h"
#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "engine/web/WebClient.h"
#include "foundation/helpers/AppVersion.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/log/Logger.h"

namespace backend {

using engine::Preferences, engine::WebRequest, engine::WebResult;
using foundation::ErrorType, foundation::Logger;

namespace {

const Operation* FindOperation(NetworkRequest request) {
    for (const auto operations : {AccountOperations(), ProgressOperations(), ContentOperations()})
        if (const auto found = std::ranges::find(operations, request, &Operation::request); found != operations.end())
            return &*found;
    return nullptr;
}

Outcome Read(const Operation& operation, const Operation::Call& call) {
    try {
        return operation.read(call);
    } catch (const RequestFailure& failure) {
        return failure;
    } catch (const std::exception& error) {
        return RequestFailure{ErrorType::ProtocolError,
                              NameOf(operation.request) + ": the reply can't be read. " + error.what()};
    }
}

}  // namespace

void NetworkCommunicator::ReceiveRequest(NetworkRequest request, const Parameters& parameters, const OnEnd& onEnd) {
    if (request == NetworkRequest::CheckInternetConnection) return CheckConnection(onEnd);
    if (request == NetworkRequest::GetTextFileFromS3) return GetFileFromS3(parameters.at(0), onEnd);
    if (const Operation* operation = FindOperation(request)) return Run(*operation, parameters, onEnd);
    onEnd(RequestFailure{ErrorType::ProtocolError,
                         "Request type " + NameOf(request) + " is not inside the network operations dictionary."});
}

void NetworkCommunicator::Run(const Operation& operation, const Parameters& parameters, const OnEnd& onEnd) {
    WebRequest request = operation.ToWebRequest(servers.Environment, {*this, parameters});
    AddHeaders(request, operation.headers);
    Send(std::move(request), [=, this, &operation](const WebResult& result) {
        if (const auto failure = TestConnectionResults(result)) return onEnd(*failure);
        onEnd(Read(operation, {*this, parameters, result.Text()}));
    });
}

/// Any answer will do, even a refusal.
void NetworkCommunicator::CheckConnection(const OnEnd& onEnd) {
    WebRequest request = WebRequest::Get(servers.Environment);
    request.timeoutSeconds = 5;
    Send(std::move(request), [=, this](const WebResult& result) {
        if (result.kind != WebResult::Kind::ConnectionError) {
            Logger::Log(this, "CheckConnectionReq: [200] Connection established.");
            return onEnd(ReplyValue(true));
        }
        const std::string message = "CheckConnectionReq: [404] Connection could not be established.";
        Logger::LogError(this, message);
        onEnd(RequestFailure{ErrorType::ConnectionLost, message});
    });
}

/// A file may hold the very words with which the server refuses things.
void NetworkCommunicator::GetFileFromS3(const std::string& path, const OnEnd& onEnd) {
    WebRequest request = WebRequest::Get(servers.GetFileFromS3 + path);
    AddHeaders(request, Operation::Language);
    Send(std::move(request), [=](const WebResult& result) {
        if (result.Ok()) return onEnd(ReplyValue(result.Text()));
        onEnd(*TestConnectionResults(result));
    });
}

void NetworkCommunicator::AddHeaders(WebRequest& request, int headers) const {
    if (headers & Operation::Language) request.SetHeader("Accept-Language", "en");
    if (headers & Operation::Token) request.SetHeader("Authorization", "Bearer " + GetAccessToken());
    if (headers & Operation::BuildInfo) request.SetHeader("Referer", BuildInfo());
}

void NetworkCommunicator::Send(WebRequest request, const std::function<void(const WebResult&)>& onReply) {
    calls_.Send(GetWorld().System<engine::WebClient>(), std::move(request), onReply);
}

std::string NetworkCommunicator::GetAccessToken() const { return GetWorld().System<Preferences>().GetText("access"); }
void NetworkCommunicator::SetAccessToken(const std::string& token) {
    GetWorld().System<Preferences>().SetText("access", token);
}
void NetworkCommunicator::ClearAccessToken() { GetWorld().System<Preferences>().Delete("access"); }
std::string NetworkCommunicator::GetRefreshToken() const { return GetWorld().System<Preferences>().GetText("refresh"); }
void NetworkCommunicator::SetRefreshToken(const std::string& token) {
    GetWorld().System<Preferences>().SetText("refresh", token);
}

void NetworkCommunicator::UpdateWebUserToken(const std::function<void()>& onToken) {
    foundation::Extensions::WaitUntilPredicate(*this, [this] { return webUserTokenReceived_; }, onToken);
}

void NetworkCommunicator::WebUserTokenCallback(const std::string& token) {
    Logger::Log(this, "The platform has delivered an access token.");
    SetAccessToken(token);
    webUserTokenReceived_ = true;
}

std::string NetworkCommunicator::BuildInfo() { return "native-android-" + foundation::AppVersion(); }

}  // namespace backend
