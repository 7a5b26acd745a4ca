#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

struct Exchange;
class Transfer;

/// Carries exchanges with HTTP servers, any number at once, over connections that are kept for the next ones.
class NetworkThread final {
public:
    /// Called on the network thread, once for every exchange that ends and is not abandoned.
    using OnEnd = std::function<void(std::shared_ptr<Exchange>)>;

    explicit NetworkThread(OnEnd onEnd);
    ~NetworkThread();

    void Start(std::shared_ptr<Exchange> exchange);
    void Wake();  ///< after an exchange was abandoned

private:
    void Run();
    void StartFresh();
    void DropAbandoned();
    void EndFinished();

    const OnEnd onEnd_;
    void* const multi_;
    std::atomic<bool> stopping_ = false;
    std::mutex mutex_;
    std::vector<std::shared_ptr<Exchange>> fresh_;      // guarded by the mutex
    std::vector<std::unique_ptr<Transfer>> transfers_;  // for the network thread only
    std::thread thread_;
};

}  // namespace engine
