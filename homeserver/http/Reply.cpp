#include "homeserver/http/Reply.h"

#include <nlohmann/json.hpp>

namespace homeserver {

Reply Reply::Of(const Json& json) { return {.body = WriteJson(json)}; }

Reply Reply::Done() { return Of({{"status", "ok"}}); }

Reply Reply::No(int status, const std::string& why) { return {.status = status, .body = WriteJson({{"detail", why}})}; }

}  // namespace homeserver
