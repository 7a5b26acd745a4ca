#pragma once

#include <functional>
#include <vector>

#include "accounts/flow/FlowPage.h"

namespace accounts {

/// Which page stands in which place of the flow.
struct FlowPagePool final {
    using PageTemplate = std::function<FlowPage&(engine::Object& parent)>;

    std::vector<foundation::Pair<PageType, PageTemplate>> Pages;
};

}  // namespace accounts
