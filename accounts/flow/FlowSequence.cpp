#include "accounts/flow/FlowSequence.h"

#include <algorithm>

#include "foundation/settings/GlobalSettings.h"

namespace accounts {

bool FlowSequence::Contains(PageType page) const { return std::ranges::find(pageSequence, page) != pageSequence.end(); }

const FlowSequencePreset& SequenceSplitOnTag::GetFlow() const {
    const std::string& tag = foundation::GlobalSettings::Current().Tag;
    const auto found = std::ranges::find(flowsByTag_, tag, &foundation::Pair<std::string, FlowPreset>::a);
    return found == flowsByTag_.end() ? *defaultFlow_ : *found->b;
}

}  // namespace accounts
