#include "engine/web/WebCall.h"

#include <cassert>

#include "engine/web/Exchange.h"
#include "engine/web/NetworkThread.h"

namespace engine {

WebCall& WebCall::operator=(WebCall&& other) {
    if (this != &other) Cancel();
    exchange_ = std::move(other.exchange_);
    return *this;
}

void WebCall::Cancel() {
    const auto exchange = std::exchange(exchange_, nullptr);
    if (!exchange || exchange->done) return;
    exchange->abandoned = true;
    if (const auto network = exchange->network.lock()) network->Wake();
    exchange->callback = nullptr;
}

bool WebCall::Done() const { return exchange_ && exchange_->done; }

float WebCall::Progress() const { return Done() ? 1 : exchange_ ? exchange_->progress.load() : 0; }

WebResult& WebCall::Result() {
    assert(Done());
    return exchange_->result;
}

}  // namespace engine
