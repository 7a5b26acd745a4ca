#include "conversation_sdk/core/records/InteractResponse.h"

#include <sstream>

#include "engine/data/Json.h"

namespace kivo {
namespace {

/// What is missing, or null, keeps its initial value.
template <class T>
void Read(const engine::Json& json, const char* key, T& value) {
    const auto found = json.find(key);
    if (found != json.end() && !found->is_null()) value = found->get<T>();
}

template <class T>
void Read(const engine::Json& json, const char* key, std::optional<T>& value) {
    const auto found = json.find(key);
    if (found != json.end() && !found->is_null()) value = found->get<T>();
}

void Read(const engine::Json& json, const char* key, std::optional<Headers>& headers) {
    const auto found = json.find(key);
    if (found == json.end() || found->is_null()) return;
    headers.emplace();
    for (const auto& [name, value] : found->items()) (*headers)[name] = value.get<std::string>();
}

const char* Name(bool flag) { return flag ? "True" : "False"; }

}  // namespace

void from_json(const engine::Json& json, InteractResponse& response) {
    if (!json.is_object()) throw std::runtime_error("A line of a reply is no JSON object.");
    Read(json, "type", response.type);
    Read(json, "audio", response.audio);
    Read(json, "text", response.text);
    Read(json, "component_id", response.component_id);
    Read(json, "string", response.string);
    Read(json, "boolean", response.boolean);
    Read(json, "image", response.image);
    Read(json, "source_name", response.source_name);
    Read(json, "source_type", response.source_type);
    Read(json, "user_still_talking", response.user_still_talking);
    Read(json, "headers", response.headers);
    Read(json, "characters", response.characters);
    Read(json, "start_times_ms", response.start_times_ms);
    Read(json, "durations_ms", response.durations_ms);
    Read(json, "start_time_ms", response.start_time_ms);
    Read(json, "audio_name", response.audio_name);
}

std::string InteractResponse::ToString() const {
    std::ostringstream form;
    if (type) form << "Type: " << *type << " ";
    if (audio) form << "Audio: " << audio->substr(0, 20) << " ";
    if (text) form << "Text: " << *text << " ";
    if (component_id) form << "ComponentId: " << *component_id << " ";
    if (string) form << "String: " << *string << " ";
    form << "Boolean: " << Name(boolean) << " ";
    if (image) form << "Image: " << *image << " ";
    if (source_name) form << "SourceName: " << *source_name << " ";
    if (type == "metadata") form << "User Still Talking detected: " << Name(user_still_talking) << " ";
    return form.str();
}

}  // namespace kivo
