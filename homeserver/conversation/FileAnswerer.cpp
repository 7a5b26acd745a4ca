#include "homeserver/conversation/FileAnswerer.h"

#include <chrono>
#include <condition_variable>
#include <fstream>
#include <mutex>

namespace homeserver {
namespace {

class FileTurn final : public Turn {
public:
    FileTurn(const std::filesystem::path& file, std::string name, Say say)
        : lines_(file), name_(std::move(name)), say_(std::move(say)) {}

    void Hear(std::string_view) override {}

    void Answer() override {
        for (std::string line; std::getline(lines_, line);) {
            Json reply = ParseJson(line);
            if (reply.contains("text")) reply["text"] = WithName(reply["text"]);
            const std::chrono::milliseconds wait(reply.value("wait_ms", 0));
            reply.erase("wait_ms");
            std::unique_lock lock(mutex_);
            if (interrupted_.wait_for(lock, wait, [this] { return isInterrupted_; })) return;
            lock.unlock();
            if (!say_(reply)) return;
        }
    }

    void Interrupt() override {
        std::lock_guard lock(mutex_);
        isInterrupted_ = true;
        interrupted_.notify_all();
    }

private:
    std::string WithName(std::string text) const {
        constexpr std::string_view mark = "{name}";
        const auto at = text.find(mark);
        return at == text.npos ? text : text.replace(at, mark.size(), name_);
    }

    std::ifstream lines_;
    const std::string name_;
    const Say say_;
    std::mutex mutex_;
    std::condition_variable interrupted_;
    bool isInterrupted_ = false;  // guarded by the mutex
};

}  // namespace

std::unique_ptr<Turn> FileAnswerer::Begin(const TurnStart& start, Say say) {
    return std::make_unique<FileTurn>(file_, start.userName, std::move(say));
}

}  // namespace homeserver
