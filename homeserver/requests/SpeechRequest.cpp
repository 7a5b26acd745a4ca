#include <nlohmann/json.hpp>

#include "engine/data/Base64.h"
#include "homeserver/http/Reply.h"
#include "homeserver/http/Request.h"
#include "homeserver/requests/Requests.h"
#include "homeserver/requests/Visit.h"
#include "homeserver/speech/Speech.h"

namespace homeserver {
Reply SpeakText(const Request& request, const Content& content) {
    constexpr std::size_t longest = 5000;
    const Json wish = ParseJson(request.body);
    const std::string text = wish.at("input").at("text");
    const std::string language = wish.at("voice").at("languageCode");
    return Reply::Of({{"audioContent", engine::EncodeBase64(Speak(Short(text, longest), language, content))}});
}

}  // namespace homeserver
