#include "homeserver/conversation/Outlet.h"

#include <utility>

namespace homeserver {

void Outlet::Open(Write write) {
    std::lock_guard lock(mutex_);
    for (const std::string& line : std::exchange(waiting_, {})) isClosed_ = isClosed_ || !write(line);
    write_ = std::move(write);
}

void Outlet::Close() {
    std::lock_guard lock(mutex_);
    isClosed_ = true;
    write_ = nullptr;
}

bool Outlet::Say(const Json& line) {
    std::string text = WriteJson(line);
    std::lock_guard lock(mutex_);
    if (isClosed_) return false;
    if (write_)
        isClosed_ = !write_(text);
    else
        waiting_.push_back(std::move(text));
    return !isClosed_;
}

}  // namespace homeserver
