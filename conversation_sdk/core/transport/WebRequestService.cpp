#include "conversation_sdk/core/transport/WebRequestService.h"

#include <utility>

#include "conversation_sdk/core/KivoSDKException.h"
#include "conversation_sdk/core/telemetry/KivoLog.h"
#include "conversation_sdk/core/telemetry/LineForLog.h"
#include "conversation_sdk/core/transport/LineReader.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"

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

std::vector<std::string> WebRequestService::PostRequestLinesAsync(
    const std::string& endpoint, const std::string& jsonData,
    const std::function<void(const std::string&)>& messageReceived, std::stop_token stop) {
    std::vector<std::string> lines;
    const auto take = [&](std::string line) {
        KivoLog::Log("Got data: " + LineForLog(line));
        if (messageReceived && !line.empty()) messageReceived(line);
        lines.push_back(std::move(line));
    };
    LineReader reader;
    const auto hear = [&](const std::string& piece) {
        reader.Add(piece);
        while (auto line = reader.Next()) take(*std::move(line));
    };
    const auto result = Await(engine::WebRequest::PostJson(host_ + "/" + endpoint, jsonData), stop, hear);
    if (!result.Ok()) {
        engine::LogError("Request failed: " + result.error);
        return {};
    }
    if (auto line = reader.Rest()) take(*std::move(line));
    return lines;
}

engine::WebResult WebRequestService::Await(engine::WebRequest request, const std::stop_token& stop, const Hear& hear) {
    request.timeoutSeconds = timeoutSeconds_;
    request.SetHeader("Authorization", "Bearer " + bearerToken_);
    request.SetHeader("Connection", "keep-alive");
    for (const auto& [name, value] : headers_) request.SetHeader(name, value);

    const auto stream = streams_.Send(std::move(request));
    std::string body;
    while (const auto bytes = stream->Read({.stop = stop})) {
        body += *bytes;
        if (body.size() > engine::Files::kReadLimit) throw std::runtime_error("The reply is too long.");
        if (hear && stream->Status() < 300) hear(*bytes);
    }
    if (stop.stop_requested()) throw Cancelled();
    engine::WebResult result = stream->Result();
    result.body = std::move(body);
    return result;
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
