#include "accounts/onboarding/ChildDetailsPage.h"

#include "accounts/family/Chip.h"
#include "accounts/flow/OnboardingAnalytics.h"
#include "accounts/flow/PageFrame.h"
#include "accounts/onboarding/Pages.h"
#include "backend/account/AccountManager.h"
#include "backend/progress/OfflineAccount.h"
#include "backend/requests/RequestCaller.h"
#include "engine/core/Clock.h"
#include "engine/layout/Grid.h"
#include "engine/widgets/TextField.h"
#include "foundation/events/AppEventSystem.h"
#include "ui/Choices.h"
#include "ui/Fields.h"
#include "ui/Labels.h"
#include "ui/SelectableElementBase.h"

namespace accounts {
using namespace engine;
using backend::AccountManager, backend::OfflineAccount, backend::RequestCaller;
using foundation::AppEventSystem, foundation::EventID;
namespace {

constexpr int kYoungest = 3, kOldest = 12;  // years

int ThisYear() {
    const auto today = std::chrono::floor<std::chrono::days>(WallClock::Now());
    return int(std::chrono::year_month_day(today).year());
}

}  // namespace

std::string ChildDetailsPage::Name() const {
    constexpr char kWhite[] = " \t\r\n";
    const std::string& name = nameField->Text();
    const std::size_t first = name.find_first_not_of(kWhite);
    return first == name.npos ? "" : name.substr(first, name.find_last_not_of(kWhite) - first + 1);
}

std::string ChildDetailsPage::Year() const {
    for (const auto& year : birthYears)
        if (year->Selected()) return year->GetObject().Name();
    return "";
}

void ChildDetailsPage::OnPageEnter() {
    InputPage::OnPageEnter();
    const auto& played = GetWorld().System<OfflineAccount>().Profile;
    if (!played || !Name().empty()) return;
    nameField->SetText(played->name);
    for (const auto& year : birthYears) year->SetSelect(year->GetObject().Name() == played->birthyear);
}

void ChildDetailsPage::OnConfirm() {
    if (Name().empty()) return ui::ShakeHead(*nameField);
    if (Year().empty()) return ui::ShakeHead(*years);
    ui::ShowFault(*nameField, "");
    SendInput(RegDataKey::child_name, Name());
    SendInput(RegDataKey::birth_date, Year() + "-01-01");
    OnboardingAnalytics("Child details").RegisterOnboardingEvent("Confirm child details", "birthyear", Year());
    AccountManager::Instance()->Parent() ? AddToAccount() : KeepOnDevice();
}

void ChildDetailsPage::KeepOnDevice() {
    backend::ChildProfile& child = *GetWorld().System<OfflineAccount>().Profile;
    child.name = Name();
    child.birthyear = Year();
    child.CallLocalSave();
    InputPage::OnConfirm();
}

void ChildDetailsPage::AddToAccount() {
    DisableButtons();
    const auto onAdded = [this](const RequestCaller::ChildProfiles& children) {
        AccountManager::Instance()->Parent()->organisationLayers.ChildProfiles = children;
        AppEventSystem::Invoke(EventID::User::ChildAdded, int(children.size()));
        auto& device = GetWorld().System<OfflineAccount>();
        if (device.Profile && device.Profile->session > 0)
            RequestCaller::Instance()->RequestRewriteChildFromSave(children.back()->uuid, *device.Profile,
                                                                   [&device](bool) { device.Delete(); });
        InputPage::OnConfirm();
    };
    const auto onFail = [this](auto, const std::string&) {
        EnableButtons();
        ui::ShowFault(*nameField, "ChildDetails.Failed");
    };
    RequestCaller::Instance()->RequestAddChildProfile(Name(), Year() + "-01-01", WhileAlive(*this, onAdded),
                                                      WhileAlive(*this, onFail));
}

FlowPage& MakeChildDetailsPage(Object& parent) {
    auto [page, card] = MakePage<ChildDetailsPage>(
        parent, {.name = "ChildDetails", .title = "ChildDetails.Title", .quilly = 280, .typing = true});
    page.LeaveOnSend = false;
    page.nameField = ui::TextField(card, {.name = "ChildName", .hint = "ChildDetails.Name", .width = 848});
    ui::Text(card, {.text = "ChildDetails.Year", .font = ui::FontType::Bold, .align = TextAlign::Center});

    Object& years = card.GetObject().Add("Years");
    Grid& grid = years.Add<Grid>();
    grid.cell = {154, 100};
    grid.columns = 5;
    grid.spacing = 18;
    grid.fitWidth = grid.fitHeight = true;
    std::vector<ui::SelectableElementBase*> chips;
    for (int age = kYoungest; age <= kOldest; ++age) {
        const std::string year = std::to_string(ThisYear() - age);
        chips.push_back(&AddChip(years, year, year, grid.cell));
        page.birthYears.push_back(chips.back());
    }
    ui::ChooseOnlyOne(chips);
    page.years = years;
    AddNext(page, card, "ChildDetails.Done");
    return page;
}

}  // namespace accounts
