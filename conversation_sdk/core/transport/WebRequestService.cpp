#include "conversation_sdk/core/transport/WebRequestService.h"

#include <chrono>
#include <sstream>

#include "conversation_sdk/core/KivoSDKException.h"
#include "conversation_sdk/core/telemetry/KivoLog.h"
#include "conversation_sdk/core/telemetry/LineForLog.h"
#include "conversation_sdk/core/threads/MainThreadDispatcher.h"
#include "conversation_sdk/core/transport/LineReader.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/web/WebClient.h"

namespace kivo {
namespace {

[[noreturn]] void Fail() { throw std::logic_error("This way of sending is not implemented."); }

std::string TextOf(const engine::WebResult& result) {
    if (result.kind == engine::WebResult::Kind::ConnectionError || result.kind == engine::WebResult::Kind::HttpError)
        throw KivoSDKException("[WebRequest] Request failed: " + result.error);
    return result.Text();
}

}  // namespace

WebRequestService::WebRequestService(std::string host, std::string bearerToken, float timeoutSeconds)
    : host_(std::move(host)), bearerToken_(std::move(bearerToken)), timeoutSeconds_(int(timeoutSeconds)) {}

std::string WebRequestService::GetRequestAsync(const std::string& endpoint, std::stop_token stop) {
    KivoLog::Log("Request to: " + host_ + "/" + endpoint);
    return TextOf(Await(engine::WebRequest::Get(host_ + "/" + endpoint), stop));
}

std::string WebRequestService::PostRequestAsync(const std::string& endpoint, const std::string& jsonData,
                                                std::stop_token stop) {
    return TextOf(Await(engine::WebRequest::PostJson(host_ + "/" + endpoint, jsonData), stop));
}

std::vector<std::string> WebRequestService::PostRequestStreamedAsync(
    const std::string& endpoint, const std::string& jsonData,
    const std::function<void(const std::string&)>& messageReceived, std::stop_token stop) {
    const auto result = Await(engine::WebRequest::PostJson(host_ + "/" + endpoint, jsonData), stop);
    if (!result.Ok()) {
        engine::LogError("Request failed: " + result.error);
        return {};
    }
    std::istringstream text(result.Text());
    for (std::string piece; std::getline(text, piece);) {
        if (piece.empty()) continue;
        KivoLog::Log("Got data: " + LineForLog(piece));
        if (messageReceived) messageReceived(piece);
    }
    std::vector<std::string> lines;
    LineReader reader;
    reader.Add(result.Text());
    while (auto line = reader.Next()) lines.push_back(*std::move(line));
    if (auto line = reader.Rest()) lines.push_back(*std::move(line));
    return lines;
}

engine::WebResult WebRequestService::Await(engine::WebRequest request, const std::stop_token& stop) const {
    request.timeoutSeconds = timeoutSeconds_;
    request.SetHeader("Authorization", "Bearer " + bearerToken_);
    request.SetHeader("Connection", "keep-alive");
    for (const auto& [name, value] : headers_) request.SetHeader(name, value);

    struct Sending {
        std::promise<engine::WebResult> result;
        engine::WebCall call;  // for the main thread only
    };
    const auto sending = std::make_shared<Sending>();
    auto result = sending->result.get_future();
    MainThreadDispatcher::Instance()->Enqueue([sending, request = std::move(request)] {
        sending->call = engine::World::Current().System<engine::WebClient>().Send(
            request, [sending](engine::WebResult& reply) { sending->result.set_value(reply); });
    });
    while (result.wait_for(std::chrono::milliseconds(20)) != std::future_status::ready) {
        if (!stop.stop_requested()) continue;
        MainThreadDispatcher::Instance()->Enqueue([sending] { sending->call.Cancel(); });
        throw Cancelled();
    }
    return result.get();
}

std::string WebRequestService::GetRequestAsync(const std::string&, std::stop_token, std::optional<float>) { Fail(); }

std::string WebRequestService::PostRequestAsync(const std::string&, const std::string&, const std::string&,
                                                std::stop_token) {
    Fail();
}

HttpStreamingResponse WebRequestService::PostRequestStreamedAsync(const std::string&, const std::string&,
                                                                  std::function<void(const std::string&)>,
                                                                  std::stop_token) {
    Fail();
}

void WebRequestService::SetAuthToken(const std::string&) { Fail(); }

IHttpService::Reply WebRequestService::PostRequestStreamedAsyncV2(const std::string&, const std::string&,
                                                                  std::stop_token) {
    Fail();
}

IHttpService::Reply WebRequestService::PostBinaryRequestStreamedAsync(const std::string&, const std::string&,
                                                                      std::stop_token) {
    Fail();
}

IHttpService::Reply WebRequestService::PostStreamingRequestStreamedAsyncV2(const std::string&, Sequence<std::string>,
                                                                           std::stop_token) {
    Fail();
}

}  // namespace kivo
