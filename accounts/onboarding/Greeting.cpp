#include "accounts/onboarding/Greeting.h"

#include "backend/account/AccountManager.h"
#include "backend/progress/OfflineAccount.h"
#include "backend/records/ChildProfile.h"
#include "backend/records/ParentProfile.h"
#include "engine/core/World.h"
#include "foundation/language/LocalizationResolver.h"
#include "ui/Language.h"
#include "ui/LanguageText.h"
#include "ui/Panels.h"
#include "ui/Quilly.h"

namespace accounts {
using backend::AccountManager;

std::vector<std::string> KnownChildren(engine::World& world) {
    std::vector<std::string> names;
    const auto* account = AccountManager::Instance();
    const auto& alone = world.System<backend::OfflineAccount>().Profile;
    if (account && account->Parent())
        for (const auto& child : account->Parent()->organisationLayers.ChildProfiles) names.push_back(child->name);
    else if (alone && !alone->name.empty())
        names.push_back(alone->name);
    return names;
}

void Greeting::OnCreate() {
    GetObject().GetInChildren<ui::LanguageText>(true)->DynamicAssign = true;
    GetWorld().System<ui::Language>().onChange.Add(*this, &Greeting::Show);
    Show();
}

void Greeting::Show() {
    const char* key = names.size() == 1 ? "Greeting.One" : names.size() == 2 ? "Greeting.Two" : "Greeting.Many";
    std::string text = ui::ReplaceNotation(GetWorld().System<ui::Language>().TextOf(key), "name", names.front());
    text = ui::ReplaceNotation(text, "other", names.back());
    GetObject().GetInChildren<ui::LanguageText>(true)->SetTextRaw(text);
}

void GreetsFamily::OnEnable() {
    StartRoutine([this]() -> engine::Routine<> {
        co_await engine::Until([] {
            const auto* account = AccountManager::Instance();
            return account && account->Parent() && foundation::LocalizationResolver::LocalizationReady();
        });
        if (const auto names = KnownChildren(GetWorld()); !names.empty()) Greet(names);
    });
}

void GreetsFamily::Greet(const std::vector<std::string>& names) {
    const engine::BuildScope building(GetWorld());
    GetObject().FindBelow("AppName")->SetActive(false);
    GetObject().GetInChildren<ui::Quilly>()->Set(ui::Pose::Greet);
    engine::Object& bubble = ui::SpeechBubble(*this, "", 760);
    bubble.GetTransform().SetPivot({0.5f, 0}).SetPosition({60, 200});
    bubble.Add<Greeting>().names = names;
}

}  // namespace accounts
