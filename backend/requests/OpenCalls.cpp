#include "backend/requests/OpenCalls.h"

#include "engine/web/WebClient.h"

namespace backend {

void OpenCalls::Send(engine::WebClient& client, engine::WebRequest request,
                     std::function<void(engine::WebResult&)> onReply) {
    const std::uint64_t number = ++lastCall_;
    calls_[number] = client.Send(std::move(request), [=, this](engine::WebResult& result) {
        const auto call = calls_.extract(number);  // lives until the reply is dealt with
        onReply(result);
    });
}

}  // namespace backend
