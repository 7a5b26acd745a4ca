#pragma once

#include <functional>
#include <vector>

#include "accounts/flow/FlowSequence.h"

namespace accounts {

/// The pages behind and ahead of the one that is shown.
class PagePath final {
public:
    PageType Current() const { return current_; }

    /// Begins at the sequence's starting point; the pages before it lie behind.
    void Begin(const FlowSequence& sequence);
    /// Replaces what lies ahead.
    void SetAhead(const FlowSequence& sequence) { ahead_ = sequence.ToStack(); }

    /// False at the end of the path; nothing changes then.
    bool Advance();
    /// Passes over pages that are to be skipped, unless nothing lies behind them. They come again on the way forward.
    bool Return(const std::function<bool(PageType)>& isSkipped);

private:
    static void Move(std::vector<PageType>& from, PageType& current, std::vector<PageType>& to);

    PageType current_ = PageType::Introduction;
    std::vector<PageType> behind_, ahead_;  // the nearest is at the end
};

}  // namespace accounts
