#include "engine/data/SaveQueue.h"

#include <algorithm>
#include <utility>

#include "engine/data/FileWriter.h"

namespace engine {

void SaveQueue::Add(Files::Path path, std::string bytes, FileAccess access, Files::OnEnd onEnd) {
    {
        std::lock_guard lock(mutex_);
        waiting_.push_back({std::move(path), std::move(bytes), access, std::move(onEnd)});
    }
    thread_.Post([this] { SaveNext(); });
}

void SaveQueue::SaveNext() {
    std::unique_lock lock(mutex_);
    Save& next = waiting_.front();  // stays where it is while others are added behind it
    lock.unlock();
    next.saved = FileWriter::Save(disk_, next.path, next.bytes, next.access);
    lock.lock();
    ended_.push_back(std::move(next));
    waiting_.pop_front();
    if (waiting_.empty()) emptied_.notify_all();
}

std::optional<std::string> SaveQueue::Find(const Files::Path& path) const {
    std::lock_guard lock(mutex_);
    const auto newest =
        std::find_if(waiting_.rbegin(), waiting_.rend(), [&](const Save& save) { return save.path == path; });
    return newest == waiting_.rend() ? std::nullopt : std::optional(newest->bytes);
}

void SaveQueue::Await() const {
    std::unique_lock lock(mutex_);
    emptied_.wait(lock, [this] { return waiting_.empty(); });
}

void SaveQueue::CallBack() {
    std::unique_lock lock(mutex_);
    const auto ended = std::exchange(ended_, {});
    lock.unlock();
    for (const Save& save : ended)
        if (save.onEnd) save.onEnd(save.saved);
}

}  // namespace engine
