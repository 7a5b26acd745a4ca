#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <utility>

#include "engine/web/WebRequest.h"
#include "engine/web/WebResult.h"

namespace engine {

class NetworkThread;

/// One request on its way: what the client, the caller's handle and the threads at work on it share.
struct Exchange {
    explicit Exchange(WebRequest what) : request(std::move(what)) {}

    const WebRequest request;
    std::atomic<bool> abandoned = false;
    std::atomic<float> progress = 0;
    WebResult result;  // belongs to one thread after the other, at last to the main thread

    // For the main thread only, where the callback's captures must also die:
    std::function<void(WebResult&)> callback;
    std::weak_ptr<NetworkThread> network;
    bool done = false;
};

}  // namespace engine
