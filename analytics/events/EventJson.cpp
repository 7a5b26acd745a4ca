#include "analytics/events/EventJson.h"

#include "analytics/events/PropertyBank.h"

namespace analytics {
namespace {

using engine::Json;
using foundation::EventData;

template <class T>
bool Take(const EventData& data, Json& payload) {
    if (data.ObjectType() != foundation::TypeName<T>::Get()) return false;
    payload = *data.Fetch<T>();
    return true;
}

bool TakeDictionary(const EventData& data, Json& payload) {
    if (data.ObjectType() != foundation::TypeName<Dictionary>::Get()) return false;
    payload = Json::object();
    const Dictionary dictionary = *data.Fetch<Dictionary>();
    for (const auto& entry : dictionary)
        std::visit([&](const auto& value) { payload[entry.first] = value; }, entry.second);
    return true;
}

}  // namespace

Json ToJson(const EventData& data) {
    Json payload;
    [[maybe_unused]] const bool isKnown = TakeDictionary(data, payload) || Take<std::string>(data, payload) ||
                                          Take<int>(data, payload) || Take<bool>(data, payload) ||
                                          Take<std::vector<std::string>>(data, payload);
    return payload;
}

}  // namespace analytics
