#include "engine/app/Links.h"

#include <SDL.h>

#include <algorithm>
#include <array>

#include "engine/core/Log.h"

namespace engine {
namespace {

constexpr std::array kKinds{"https", "http", "mailto", "market"};

/// "https" of "https://…", in small letters.
std::string KindOf(const std::string& address) {
    std::string kind = address.substr(0, std::min(address.find(':'), address.size()));
    std::ranges::transform(kind, kind.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
    return kind;
}

}  // namespace

bool Links::OpenOutside(const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; }

bool Links::Open(const std::string& address) const {
    const std::string kind = KindOf(address);  // the rest of the address may be private
    if (std::ranges::find(kKinds, kind) == kKinds.end()) {
        LogWarning("An address that is no web page, mail or store page was not opened.");
        return false;
    }
    if (opener_(address)) return true;
    LogWarning("Nothing on this device opens addresses that begin with \"" + kind + "\".");
    return false;
}

}  // namespace engine
