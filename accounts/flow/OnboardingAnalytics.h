#pragma once

#include <string>

#include "accounts/flow/PageType.h"
#include "engine/core/Component.h"
#include "engine/data/OrderedMap.h"
#include "foundation/log/TypeName.h"

namespace accounts {

class VerticalFlowStateMachine;

/// Tells the rest of the app, as EntryFlow events, what a parent chooses on one page.
class OnboardingAnalytics final {
public:
    enum class DataType : int { Page = 0, Selection = 1, Question = 2, Answers = 3 };
    using Report = engine::OrderedMap<DataType, std::string>;

    explicit OnboardingAnalytics(std::string page) : Page(std::move(page)) {}

    const std::string Page;

    void RegisterOnboardingEvent() const;
    void RegisterOnboardingEvent(const std::string& selection) const;
    void RegisterOnboardingEvent(const std::string& selection, const std::string& question,
                                 const std::string& answers) const;
};

/// Tells the rest of the app what happens in the flow, with the names of the pages.
class FlowAnalytics final : public engine::Component {
public:
    static constexpr char kTypeName[] = "accounts::FlowAnalytics";

    engine::Ref<VerticalFlowStateMachine> stateMachine;

    static std::string GetPageName(PageType page);

private:
    void OnCreate() override;
    /// Sends the text that a flow event carries, after the name of the page.
    void Relay(int appEvent, PageType page, const std::string& text) const;
};

}  // namespace accounts

template <>
inline std::string foundation::TypeName<accounts::OnboardingAnalytics::DataType>::Get() {
    return "DataType";
}
