#include "homeserver/http/Troubles.h"

namespace homeserver {
namespace {

using Kind = Trouble::Kind;

bool IsOnTheWay(Kind kind) {
    return kind == Kind::NoAnswer || kind == Kind::HangUp || kind == Kind::Slow || kind == Kind::CutReply ||
           kind == Kind::Garbled;
}

}  // namespace

void Troubles::Begin(const Trouble& trouble) {
    std::lock_guard lock(mutex_);
    troubles_.push_back(trouble);
}

void Troubles::End() {
    std::lock_guard lock(mutex_);
    troubles_.clear();
    ++endings_;
}

int Troubles::Endings() const {
    std::lock_guard lock(mutex_);
    return endings_;
}

std::optional<Trouble> Troubles::OnTheWay(const std::string& path) { return Take(path, IsOnTheWay); }

std::optional<Trouble> Troubles::InTheReply(const std::string& path, bool hasToken) {
    return Take(path, [&](Kind kind) { return !IsOnTheWay(kind) && (hasToken || kind != Kind::RefusedToken); });
}

template <class Matches>
std::optional<Trouble> Troubles::Take(const std::string& path, Matches matches) {
    std::lock_guard lock(mutex_);
    for (auto each = troubles_.begin(); each != troubles_.end(); ++each) {
        if (!matches(each->kind) || path.find(each->path) == std::string::npos) continue;
        const Trouble trouble = *each;
        if (each->times == 1) {
            troubles_.erase(each);
        } else if (each->times > 1) {
            --each->times;
        }
        return trouble;
    }
    return {};
}

}  // namespace homeserver
