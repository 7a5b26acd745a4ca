#include "hub/spaces/SpaceStack.h"

#include <algorithm>

namespace hub {

void SpaceStack::Enter(const std::string& code) {
    const auto known = std::ranges::find(codes_, code);
    if (known == codes_.end())
        codes_.push_back(code);
    else
        codes_.erase(known + 1, codes_.end());
}

void SpaceStack::Return() {
    if (codes_.size() > 1) codes_.pop_back();
}

const std::string& SpaceStack::Current() const {
    static const std::string nowhere;
    return codes_.empty() ? nowhere : codes_.back();
}

}  // namespace hub
