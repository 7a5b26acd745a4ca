#pragma once

#include <cstdint>
#include <functional>
#include <map>

#include "engine/web/WebCall.h"

namespace engine {
class WebClient;
struct WebRequest;
struct WebResult;
}  // namespace engine

namespace backend {

/// Requests that are abandoned when their owner goes.
class OpenCalls final {
public:
    void Send(engine::WebClient& client, engine::WebRequest request, std::function<void(engine::WebResult&)> onReply);

private:
    std::map<std::uint64_t, engine::WebCall> calls_;
    std::uint64_t lastCall_ = 0;
};

}  // namespace backend
