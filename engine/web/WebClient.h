#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/web/WebCall.h"
#include "engine/web/WebRequest.h"
#include "engine/web/WebResult.h"

namespace engine {

class Files;
class NetworkThread;
class WorkerThread;

/// Sends requests without ever holding up the main thread, which alone may use it.
///
/// Every request ends in exactly one call of its callback, during a Tick, whatever happens; or in none when its WebCall
/// is dropped first. The callback may drop its own call or send anew.
///
/// Connections live on a thread of their own rather than in the frame loop: there, each step of a handshake would wait
/// for the next frame, and the first secure connection, which reads the certificates of all authorities, would cost
/// some frames.
class WebClient final {
public:
    using Callback = std::function<void(WebResult&)>;

    explicit WebClient(Files& files);
    ~WebClient();

    WebCall Send(WebRequest request, Callback callback = nullptr);
    void Tick();

    /// Whether any request runs; a stepped clock must not outrun real time then.
    bool Busy() const;
    /// How much of its reply the slowest request has, from 0 to 1; 1 when none runs.
    float Progress() const;

private:
    using Exchanges = std::vector<std::shared_ptr<Exchange>>;

    void OnReply(const std::shared_ptr<Exchange>& exchange);
    void Finish(const std::shared_ptr<Exchange>& exchange);
    void Deliver(Exchange& exchange);

    Files& files_;
    Exchanges sent_;
    std::deque<std::shared_ptr<Exchange>> due_;  // for their callbacks
    std::mutex mutex_;
    Exchanges finished_;  // guarded by the mutex

    // Last, so that they end before what they use. The worker decodes and saves, lest a long song hold up the network.
    std::unique_ptr<WorkerThread> worker_;
    std::shared_ptr<NetworkThread> network_;
};

}  // namespace engine
