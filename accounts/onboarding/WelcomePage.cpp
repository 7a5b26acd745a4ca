#include "accounts/flow/ButtonCTA.h"
#include "accounts/flow/Flows.h"
#include "accounts/flow/OnboardingAnalytics.h"
#include "accounts/flow/PageFrame.h"
#include "accounts/onboarding/Pages.h"
#include "foundation/events/AppEventSystem.h"
#include "ui/Buttons.h"

namespace accounts {
using namespace engine;

FlowPage& MakeWelcomePage(Object& parent) {
    auto [page, card] =
        MakePage<BranchingPage>(parent, {.name = "Welcome", .title = "Welcome.Who", .pose = ui::Pose::Show});
    const struct {
        const char *name, *text;
        ui::Tone tone;
        const FlowPreset& flow;
    } branches[]{{"NewFamily", "Welcome.NewFamily", ui::tone::go, Flows::NewFamily},
                 {"HasAccount", "Welcome.HasAccount", ui::tone::plain, Flows::HasAccount},
                 {"JustPlay", "Welcome.JustPlay", ui::tone::plain, Flows::WithoutAccount}};
    for (const auto& [name, text, tone, flow] : branches) {
        Button& button = ui::Button(card, {.name = name, .text = text, .tone = tone, .width = 848});
        button.GetObject().Add<ButtonCTA>();
        page.branchButtons.push_back({button, flow});
    }
    page.OnBranchSelected.Add([](const Button& button) {
        const std::string& flow = button.GetObject().Name();
        OnboardingAnalytics("Welcome Page").RegisterOnboardingEvent(flow);
        foundation::AppEventSystem::Invoke(foundation::EventID::Analytics::FlowSelect, flow);
    });
    return page;
}

}  // namespace accounts
