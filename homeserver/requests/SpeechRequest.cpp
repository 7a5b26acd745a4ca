#include <sodium.h>

#include <nlohmann/json.hpp>

#include "homeserver/http/Reply.h"
#include "homeserver/http/Request.h"
#include "homeserver/requests/Requests.h"
#include "homeserver/requests/Visit.h"
#include "homeserver/speech/Speech.h"

namespace homeserver {
namespace {

std::string ToBase64(const std::string& bytes) {
    std::string text(sodium_base64_encoded_len(bytes.size(), sodium_base64_VARIANT_ORIGINAL), 0);
    sodium_bin2base64(text.data(), text.size(), reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(),
                      sodium_base64_VARIANT_ORIGINAL);
    text.pop_back();  // the end mark
    return text;
}

}  // namespace

Reply SpeakText(const Request& request, const Content& content) {
    constexpr std::size_t longest = 5000;
    const Json wish = ParseJson(request.body);
    const std::string text = wish.at("input").at("text");
    const std::string language = wish.at("voice").at("languageCode");
    return Reply::Of({{"audioContent", ToBase64(Speak(Short(text, longest), language, content))}});
}

}  // namespace homeserver
