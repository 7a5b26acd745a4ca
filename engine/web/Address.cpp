#include "engine/web/Address.h"

#include <curl/curl.h>
#include <strings.h>

#include <memory>

namespace engine {
namespace {

using CurlText = std::unique_ptr<char, decltype(&curl_free)>;

bool IsEncrypted(std::string_view address) {
    constexpr std::string_view kScheme = "https:";
    return address.size() > kScheme.size() && strncasecmp(address.data(), kScheme.data(), kScheme.size()) == 0;
}

}  // namespace

std::string PercentEncode(std::string_view text) {
    if (text.empty()) return {};  // curl would take the length 0 as "up to the end"
    return CurlText(curl_easy_escape(nullptr, text.data(), int(text.size())), curl_free).get();
}

std::string PercentDecode(std::string_view text) {
    if (text.empty()) return {};
    int length = 0;
    const CurlText decoded(curl_easy_unescape(nullptr, text.data(), int(text.size()), &length), curl_free);
    return {decoded.get(), std::size_t(length)};
}

std::string HostAndPath(std::string_view address) {
    if (const auto scheme = address.find("://"); scheme != address.npos) address.remove_prefix(scheme + 3);
    address = address.substr(0, address.find_first_of("?#"));
    const auto user = address.substr(0, address.find('/')).rfind('@');
    return std::string(address.substr(user == address.npos ? 0 : user + 1));
}

bool LosesEncryption(std::string_view from, std::string_view to) { return IsEncrypted(from) && !IsEncrypted(to); }

}  // namespace engine
