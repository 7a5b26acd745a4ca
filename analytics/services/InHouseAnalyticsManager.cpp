#include "analytics/services/InHouseAnalyticsManager.h"

#include "analytics/events/EventJson.h"
#include "backend/requests/RequestCaller.h"
#include "engine/core/World.h"
#include "engine/web/WebClient.h"
#include "foundation/log/Logger.h"

namespace analytics {
using engine::Json, engine::WebRequest, engine::WebResult;
using foundation::Logger;

std::map<int, InHouseAnalyticsManager::Handler> InHouseAnalyticsManager::EventListenersByID() {
    using Analytics = foundation::EventID::Analytics;
    std::map<int, Handler> handlers;
    for (const int event : {Analytics::UserIDSet, Analytics::UserAnonymous, Analytics::UserSignout})
        handlers[event] = [this](auto& data) { distinctID_ = ToJson(data); };
    for (const auto& [event, name] : {std::pair<int, const char*>{Analytics::ConversionDataGet, "Non-organic install"},
                                      {Analytics::EnteredViaDeepLink, "quill_app_dl_w_deeplink"},
                                      {Analytics::RegistrationComplete, "SignUp"},
                                      {Analytics::NotificationEntered, "Entered via notification"}})
        handlers[event] = [this, sent = name](auto& data) {
            if (Json properties = ToJson(data); properties.is_object()) SendEvent(sent, std::move(properties));
        };
    return handlers;
}

void InHouseAnalyticsManager::SendEvent(const std::string& name, Json properties) {
    properties["distinct_id"] = distinctID_;
    const Json event{{"event_name", name}, {"other_info", std::move(properties)}};
    const std::string address = backend::RequestCaller::Instance()->Servers().Environment + "api/users/user_event/";
    const auto noteEnd = [this, name](const WebResult& result) {
        if (result.Ok()) return Logger::Log(this, "ANALYTIC EVENT SENT - Event: " + name);
        Logger::LogError(this, "ANALYTIC EVENT ERROR - Event: " + name + "\nError: " + result.error);
    };
    Logger::Log(this, "SENDING ANALYTIC EVENT - Event: " + name);  // what it tells is nobody else's business
    calls_.Send(GetWorld().System<engine::WebClient>(), WebRequest::PostJson(address, engine::WriteJson(event)),
                noteEnd);
}

}  // namespace analytics
