#include "accounts/flow/PagePath.h"

#include <algorithm>

#include "foundation/log/Logger.h"

namespace accounts {

void PagePath::Begin(const FlowSequence& sequence) {
    behind_.clear();
    current_ = PageType::Empty;
    SetAhead(sequence);
    if (ahead_.empty()) return foundation::Logger::LogError("accounts::PagePath", "A sequence has no pages");
    const int last = int(ahead_.size()) - 1;
    if (sequence.StartingPoint < 0 || sequence.StartingPoint > last)
        foundation::Logger::LogError("accounts::PagePath", "A sequence begins outside its pages");
    current_ = ahead_.back();
    ahead_.pop_back();
    for (int i = std::clamp(sequence.StartingPoint, 0, last); i > 0; --i) Advance();
}

bool PagePath::Advance() {
    if (ahead_.empty()) return false;
    Move(ahead_, current_, behind_);
    return true;
}

bool PagePath::Return(const std::function<bool(PageType)>& isSkipped) {
    if (behind_.empty()) return false;
    do Move(behind_, current_, ahead_);
    while (isSkipped(current_) && !behind_.empty());
    return true;
}

void PagePath::Move(std::vector<PageType>& from, PageType& current, std::vector<PageType>& to) {
    to.push_back(current);
    current = from.back();
    from.pop_back();
}

}  // namespace accounts
