#include "accounts/flow/Flows.h"

#include "backend/account/AccountManager.h"
#include "backend/records/ParentProfile.h"
#include "engine/core/World.h"
#include "engine/data/Preferences.h"

namespace accounts {
namespace {

using enum PageType;

class IfChildIsMissing final : public SequenceSplitOnBoolean {
public:
    using SequenceSplitOnBoolean::SequenceSplitOnBoolean;

    bool Setting() const override {
        const auto* account = backend::AccountManager::Instance();
        if (!account || !account->Parent()) return false;
        const backend::ParentProfile& parent = *account->Parent();
        return parent.parentType == backend::ParentType::NormalParent &&
               parent.organisationLayers.ChildProfiles.empty();
    }
};

constexpr char kVisited[] = "APP::VISITED";  // stays when a parent logs out

engine::Preferences& Preferences() { return engine::World::Current().System<engine::Preferences>(); }

FlowPreset Way(const char* name, std::vector<PageType> pages, int start = 0) {
    return std::make_shared<FlowSequencePreset>(name, FlowSequence{std::move(pages), start});
}

}  // namespace

const FlowPreset Flows::FirstVisit = Way("first visit", {LanguageSelect, Welcome});
const FlowPreset Flows::ComingBack = Way("coming back", {LanguageSelect, Welcome}, 1);
const FlowPreset Flows::CodePending = Way("code pending", {Welcome, Registration, UserVerify}, 2);

const FlowPreset Flows::NewFamily = Way("new family", {WhatsIncluded, Quiz, Preparing, Registration, UserVerify});
const FlowPreset Flows::HasAccount = Way("has an account", {Login});
const FlowPreset Flows::WithoutAccount = Way("without an account", {ChildDetails});
const FlowPreset Flows::PlayOn = Way("play on", {});
const FlowPreset Flows::KeepProgress = Way("keep progress", {Registration, UserVerify});
const FlowPreset Flows::ChildsDevice = Way("a child's device", {ChildFlow, UserVerify});

const FlowPreset Flows::Unverified = Way("unverified", {UserVerify});
const FlowPreset Flows::AfterLogin =
    std::make_shared<IfChildIsMissing>("after login", Way("first child", {ChildDetails}), Way("family", {}));
const FlowPreset Flows::AfterCode = std::make_shared<IfChildIsMissing>(
    "after code", Way("first child of a new account", {RegistrationComplete, ChildDetails}),
    Way("confirmed", {RegistrationComplete}));

FlowPreset Flows::Opening(EventKey key) {
    if (key == EventKey::AutoLoginUnverified) return CodePending;
    return HasBeenVisited() ? ComingBack : FirstVisit;
}

bool Flows::HasBeenVisited() { return Preferences().Has(kVisited); }

void Flows::NoteVisit() { Preferences().SetInt(kVisited, 1); }

}  // namespace accounts
