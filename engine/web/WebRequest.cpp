#include "engine/web/WebRequest.h"

#include <strings.h>

#include "engine/sound/SoundClip.h"
#include "engine/web/Address.h"

namespace engine {
namespace {

WebRequest WithBody(WebRequest::Method method, std::string address, std::string type, std::string body) {
    WebRequest request{.method = method, .address = std::move(address), .body = std::move(body)};
    request.SetHeader("Content-Type", std::move(type));
    return request;
}

WebRequest WithForm(WebRequest::Method method, std::string address, const WebRequest::Fields& fields) {
    std::string body;
    for (const auto& [key, value] : fields)
        body += (body.empty() ? "" : "&") + PercentEncode(key) + "=" + PercentEncode(value);
    return WithBody(method, std::move(address), "application/x-www-form-urlencoded", std::move(body));
}

}  // namespace

WebRequest WebRequest::Get(std::string address) { return {.address = std::move(address)}; }

WebRequest WebRequest::PostForm(std::string address, const Fields& fields) {
    return WithForm(Method::Post, std::move(address), fields);
}

WebRequest WebRequest::PutForm(std::string address, const Fields& fields) {
    return WithForm(Method::Put, std::move(address), fields);
}

WebRequest WebRequest::PostJson(std::string address, std::string json) {
    return WithBody(Method::Post, std::move(address), "application/json", std::move(json));
}

WebRequest WebRequest::PutJson(std::string address, std::string json) {
    return WithBody(Method::Put, std::move(address), "application/json", std::move(json));
}

void WebRequest::SetHeader(std::string_view name, std::string value) {
    std::erase_if(headers,
                  [&](const auto& header) { return strcasecmp(header.first.c_str(), std::string(name).c_str()) == 0; });
    headers.emplace_back(name, std::move(value));
}

void WebRequest::DecodeSound() {
    decode = [name = HostAndPath(address)](const std::string& reply) -> std::any {
        auto clip = SoundClip::Decode({reply.begin(), reply.end()}, name);
        return clip ? std::any(std::move(clip)) : std::any();
    };
}

}  // namespace engine
