#include "analytics/services/AttributionManager.h"

namespace analytics {
using engine::Json;

std::map<int, AttributionManager::Handler> AttributionManager::EventListenersByID() {
    using Analytics = foundation::EventID::Analytics;
    const Handler identify = [this](auto& data) { client->Call("set user id", "", ToJson(data)); };
    return {
        {Analytics::Enter, [this](auto&) { SendEvent("Init"); }},
        {Analytics::UserIDSet, identify},
        {Analytics::UserAnonymous, identify},
        {Analytics::UserSignout, identify},
        {Analytics::FlowSelect,
         [this](auto& data) {
             SendEvent("Flow Selection", {{"flow_selected", ToJson(data)}});
         }},
        {Analytics::SignUpReached, [this](auto&) { SendEvent("SignUp Initialize"); }},
        {Analytics::VerificationComplete, [this](auto&) { SendEvent("Code Verified"); }},
        {Analytics::UserConsentResultGet,
         [this](auto& data) {
             SendEvent("Consent Result", {{"Option selected", ToJson(data) == true ? "Consent" : "Do not consent"}});
             SetDataCollectionConsent();
         }},
        {Analytics::UserATTConsentResultGet,
         [this](auto& data) {
             isTrackingRefused_ = ToJson(data) != true;
             SendEvent("ATT Consent", {{"Option selected", isTrackingRefused_ ? "Block" : "Allow"}});
             SetDataCollectionConsent();
         }},
    };
}

void AttributionManager::SendEvent(const std::string& name, const Json& attributes) {
    client->Call("send", FixName(name), attributes);
}

void AttributionManager::SetDataCollectionConsent() {
    const bool isShared = MayTellWho() && !isTrackingRefused_;
    client->Call("limit data sharing", "", !isShared);
    if (isShared) client->Call("opt in to tracking", "");
}

}  // namespace analytics
