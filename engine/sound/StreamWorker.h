#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

class SoundStream;

/// Decodes, on a thread of its own, what playing streams need next.
class StreamWorker final {
public:
    StreamWorker();
    ~StreamWorker();

    /// Serves the stream for as long as somebody else holds it.
    void Add(const std::shared_ptr<SoundStream>& stream);
    /// Some stream needs more. Never blocks, so that the sound device's thread may call it.
    void Wake();

private:
    void Run();
    std::vector<std::shared_ptr<SoundStream>> Living();

    std::atomic<unsigned> wakes_ = 0;
    std::atomic<bool> ending_ = false;
    std::mutex mutex_;
    std::vector<std::weak_ptr<SoundStream>> streams_;
    std::thread thread_;
};

}  // namespace engine
