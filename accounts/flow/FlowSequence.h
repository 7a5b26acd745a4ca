#pragma once

#include <memory>
#include <string>
#include <vector>

#include "accounts/flow/PageType.h"
#include "foundation/containers/Pair.h"
#include "foundation/log/TypeName.h"

namespace accounts {

/// Pages in the order in which they are shown.
struct FlowSequence final {
    std::vector<PageType> pageSequence;
    int StartingPoint = 0;  // the page shown first; those before it are reached by going back

    bool Contains(PageType page) const;
    /// The first page is on top, that is at the end.
    std::vector<PageType> ToStack() const { return {pageSequence.rbegin(), pageSequence.rend()}; }
};

/// A way through the flow. Some choose between others each time they are asked.
class FlowSequencePreset {
public:
    explicit FlowSequencePreset(std::string name, FlowSequence sequence = {}, bool backToGameOnCancel = false)
        : name_(std::move(name)), sequence_(std::move(sequence)), backToGameOnCancel_(backToGameOnCancel) {}
    virtual ~FlowSequencePreset() = default;

    const std::string& Name() const { return name_; }
    /// Going back from the first page leaves the flow for the game.
    virtual bool BackToGameOnCancel() const { return backToGameOnCancel_; }
    virtual const FlowSequence& Sequence() const { return sequence_; }

private:
    std::string name_;
    FlowSequence sequence_;
    bool backToGameOnCancel_;
};

using FlowPreset = std::shared_ptr<const FlowSequencePreset>;

/// Chooses by the tag of the settings.
class SequenceSplitOnTag final : public FlowSequencePreset {
public:
    SequenceSplitOnTag(std::string name, FlowPreset defaultFlow,
                       std::vector<foundation::Pair<std::string, FlowPreset>> flowsByTag)
        : FlowSequencePreset(std::move(name)),
          defaultFlow_(std::move(defaultFlow)),
          flowsByTag_(std::move(flowsByTag)) {}

    const FlowSequencePreset& GetFlow() const;
    bool BackToGameOnCancel() const override { return GetFlow().BackToGameOnCancel(); }
    const FlowSequence& Sequence() const override { return GetFlow().Sequence(); }

private:
    FlowPreset defaultFlow_;
    std::vector<foundation::Pair<std::string, FlowPreset>> flowsByTag_;
};

/// Chooses by a condition.
class SequenceSplitOnBoolean : public FlowSequencePreset {
public:
    SequenceSplitOnBoolean(std::string name, FlowPreset onTrue, FlowPreset onFalse)
        : FlowSequencePreset(std::move(name)), onTrue_(std::move(onTrue)), onFalse_(std::move(onFalse)) {}

    virtual bool Setting() const = 0;
    const FlowSequencePreset& CorrectPreset() const { return Setting() ? *onTrue_ : *onFalse_; }
    bool BackToGameOnCancel() const override { return CorrectPreset().BackToGameOnCancel(); }
    const FlowSequence& Sequence() const override { return CorrectPreset().Sequence(); }

private:
    FlowPreset onTrue_, onFalse_;
};

}  // namespace accounts

namespace foundation {

template <>
inline std::string TypeName<accounts::FlowPreset>::Get() {
    return "FlowSequencePreset";
}

}  // namespace foundation
