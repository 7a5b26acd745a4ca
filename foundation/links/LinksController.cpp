#include "foundation/links/LinksController.h"

#include "engine/app/Links.h"
#include "engine/core/World.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/settings/GlobalSettings.h"

namespace foundation {
namespace {

constexpr char kStorePage[] = "market://details?id=com.VORQ.Quillmont";

}  // namespace

void LinksController::OnOpenLinkClick(const std::string& url) { GetWorld().System<engine::Links>().Open(url); }

void LinksController::OnOpenMarket() { OnOpenLinkClick(kStorePage); }

void LinksController::OnOpenPrivacyPolicy() {
    const auto address = GlobalSettings::Current().TryGetURL(GlobalSettings::URL::privacyPolicy);
    AppEventSystem::Invoke(EventID::EntryFlow::PrivacyPolicyPress);
    OnOpenLinkClick(address.value_or(kPrivacyPolicy));
}

}  // namespace foundation
