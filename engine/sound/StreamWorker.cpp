#include "engine/sound/StreamWorker.h"

#include "engine/sound/SoundStream.h"

namespace engine {

StreamWorker::StreamWorker() : thread_([this] { Run(); }) {}

StreamWorker::~StreamWorker() {
    ending_ = true;
    Wake();
    thread_.join();
}

void StreamWorker::Add(const std::shared_ptr<SoundStream>& stream) {
    {
        std::lock_guard lock(mutex_);
        streams_.push_back(stream);
    }
    Wake();
}

void StreamWorker::Wake() {
    ++wakes_;
    wakes_.notify_one();
}

void StreamWorker::Run() {
    for (;;) {
        const unsigned seen = wakes_;
        if (ending_) return;
        for (const auto& stream : Living()) stream->Decode();
        wakes_.wait(seen);
    }
}

std::vector<std::shared_ptr<SoundStream>> StreamWorker::Living() {
    std::lock_guard lock(mutex_);
    std::erase_if(streams_, [](const auto& stream) { return stream.expired(); });
    std::vector<std::shared_ptr<SoundStream>> living;
    for (const auto& stream : streams_)
        if (auto held = stream.lock()) living.push_back(std::move(held));
    return living;
}

}  // namespace engine
