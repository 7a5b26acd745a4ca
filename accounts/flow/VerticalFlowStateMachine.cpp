#include "accounts/flow/VerticalFlowStateMachine.h"

#include "accounts/flow/FlowEvents.h"
#include "engine/core/World.h"
#include "foundation/log/Logger.h"

namespace accounts {
using foundation::Logger;

void VerticalFlowStateMachine::OnCreate() {
    FlowEvents::Register(EventKey::SequenceSwitch, *this, &VerticalFlowStateMachine::OnSequenceSwitch);
    FlowEvents::Register(EventKey::SequenceOverride, *this, &VerticalFlowStateMachine::OnSequenceOverride);
}

void VerticalFlowStateMachine::Init(const FlowSequence& sequence, FlowPagePool pool) {
    pool_ = std::move(pool);
    activePages_.clear();
    path_.Begin(CreatePagesFromSequence(sequence));
    StartFirstPageInPath();
}

FlowPage* VerticalFlowStateMachine::PageOf(PageType type) const {
    const auto page = activePages_.find(type);
    return page == activePages_.end() ? nullptr : page->second.Get();
}

FlowSequence VerticalFlowStateMachine::CreatePagesFromSequence(const FlowSequence& sequence) {
    for (const auto& [type, make] : pool_.Pages) {
        if (!sequence.Contains(type) || PageOf(type)) continue;
        const engine::BuildScope building(GetWorld());
        FlowPage& page = make(*pagePoolParent);
        page.GetObject().SetActive(false);
        SubscribeToPageEvents(page);
        activePages_[type] = page;
    }
    FlowSequence complete{{}, sequence.StartingPoint};
    for (const PageType type : sequence.pageSequence) {
        if (PageOf(type)) {
            complete.pageSequence.push_back(type);
            continue;
        }
        Logger::LogError(this, "No page stands in place " + std::to_string(int(type)));
        if (int(complete.pageSequence.size()) < complete.StartingPoint) --complete.StartingPoint;
    }
    return complete;
}

void VerticalFlowStateMachine::SubscribeToPageEvents(FlowPage& page) {
    page.OnConfirmNext.Add(*this, &VerticalFlowStateMachine::AdvanceToNextPage);
    page.OnCancelReturn.Add(*this, &VerticalFlowStateMachine::ReturnToPreviousPage);
    page.onEnter.Add(*this, [] { FlowEvents::Invoke(EventKey::PageView); });
}

void VerticalFlowStateMachine::StartFirstPageInPath() {
    if (FlowPage* page = PageOf(CurrentPage())) return OnFirstPageEnter.Raise(*page);
    OnFlowEnd.Raise();
}

void VerticalFlowStateMachine::AdvanceToNextPage(FlowPage& page) {
    if (&page != PageOf(CurrentPage())) return;
    const PageType from = CurrentPage();
    if (path_.Advance()) return Switch(from, kForward);
    page.OnPageExit();
    OnFlowEnd.Raise();
}

void VerticalFlowStateMachine::ReturnToPreviousPage(FlowPage& page) {
    if (&page != PageOf(CurrentPage())) return;
    const PageType from = CurrentPage();
    const auto isSkipped = [this](PageType type) {
        const FlowPage* passed = PageOf(type);
        return !passed || passed->skipOnBack;
    };
    if (path_.Return(isSkipped)) return Switch(from, kBack);
    if (!returnToGameOnBack) return;
    page.OnPageExit();
    FlowEvents::Invoke(EventKey::ReturnToGame);
}

void VerticalFlowStateMachine::Switch(PageType from, engine::Vec2 direction) {
    previousPage_ = from;
    FlowPage* left = PageOf(from);
    FlowPage* entered = PageOf(CurrentPage());
    if (left && entered) OnPageSwitch.Raise(*left, *entered, direction);
}

void VerticalFlowStateMachine::OnSequenceSwitch(const foundation::EventData& data) {
    const auto preset = data.Fetch<FlowPreset>();
    if (!preset || !*preset) return;
    currentlyLoadedPreset_ = *preset;
    path_.SetAhead(CreatePagesFromSequence((*preset)->Sequence()));
}

void VerticalFlowStateMachine::OnSequenceOverride(const foundation::EventData& data) {
    const auto preset = data.Fetch<FlowPreset>();
    if (!preset || !*preset) return;
    currentlyLoadedPreset_ = *preset;
    const PageType from = CurrentPage();
    path_.Begin(CreatePagesFromSequence((*preset)->Sequence()));
    if (PageOf(from) && PageOf(CurrentPage()))
        Switch(from, kBack);
    else
        StartFirstPageInPath();
}

}  // namespace accounts
