#pragma once

#include <map>

#include "conversation_sdk/core/transport/IHttpService.h"
#include "engine/web/WebRequest.h"
#include "engine/web/WebResult.h"

namespace kivo {

/// Another way to the service by HTTP, over the requests of the frame loop. Nobody takes it yet. It gives a reply only
/// as a whole; what it can't do fails with std::logic_error. Not for the main thread, which does the work.
class WebRequestService final : public IHttpService {
public:
    WebRequestService(std::string host, std::string bearerToken, float timeoutSeconds);

    std::string GetRequestAsync(const std::string& endpoint, std::stop_token stop);
    std::string PostRequestAsync(const std::string& endpoint, const std::string& jsonData,
                                 std::stop_token stop) override;
    /// Gives all lines, after it has told of those that aren't empty. None when the request has failed.
    std::vector<std::string> PostRequestStreamedAsync(const std::string& endpoint, const std::string& jsonData,
                                                      const std::function<void(const std::string&)>& messageReceived,
                                                      std::stop_token stop);
    void SetHeader(const std::string& name, const std::string& value) override { headers_[name] = value; }
    void Dispose() override {}

    std::string GetRequestAsync(const std::string&, std::stop_token, std::optional<float>) override;
    std::string PostRequestAsync(const std::string&, const std::string&, const std::string&, std::stop_token) override;
    HttpStreamingResponse PostRequestStreamedAsync(const std::string&, const std::string&,
                                                   std::function<void(const std::string&)>, std::stop_token) override;
    void SetAuthToken(const std::string&) override;
    Reply PostRequestStreamedAsyncV2(const std::string&, const std::string&, std::stop_token) override;
    Reply PostBinaryRequestStreamedAsync(const std::string&, const std::string&, std::stop_token) override;
    Reply PostStreamingRequestStreamedAsyncV2(const std::string&, Sequence<std::string>, std::stop_token) override;

private:
    engine::WebResult Await(engine::WebRequest request, const std::stop_token& stop) const;

    const std::string host_, bearerToken_;
    const int timeoutSeconds_;
    std::map<std::string, std::string> headers_;
};

}  // namespace kivo
