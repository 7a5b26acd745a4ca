#include "conversation_sdk/core/records/ServiceRecords.h"

namespace kivo {
namespace {

engine::Json OrNull(const std::optional<std::string>& text) { return text ? engine::Json(*text) : engine::Json(); }

std::string Text(const engine::Json& json, const char* key) {
    const auto found = json.find(key);
    return found == json.end() || found->is_null() ? "" : found->get<std::string>();
}

}  // namespace

void to_json(engine::Json& json, const AuthRequest& request) {
    json = {{"client_id", OrNull(request.client_id)},
            {"client_secret", OrNull(request.client_secret)},
            {"user_id", OrNull(request.user_id)}};
}

void from_json(const engine::Json& json, AuthResponse& response) {
    response = {.auth_token = Text(json, "auth_token"),
                .user_id = Text(json, "user_id"),
                .organization_id = Text(json, "organization_id")};
}

void to_json(engine::Json& json, const InterruptRequest& request) {
    json = {{"component_id", OrNull(request.component_id)}, {"conversation_id", OrNull(request.conversation_id)}};
}

void to_json(engine::Json& json, const ValuesRequest& request) {
    json = {{"values", request.values ? ToJson(*request.values) : engine::Json()}};
}

}  // namespace kivo
