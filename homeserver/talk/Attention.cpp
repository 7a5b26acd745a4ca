#include "homeserver/talk/Attention.h"

#include <algorithm>
#include <cmath>
#include <functional>

namespace homeserver::talk {
namespace {

constexpr std::hash<std::string_view> hashOf;

}  // namespace

float Attention::Hear(std::string_view topic, const Words& said) const {
    const float* strange = learned_.Find(About(topic));
    if (!strange) return 0;
    float sum = 0, known = 0;
    for (const std::uint32_t part : Parts(said)) {
        const float* always = learned_.Find(part);
        if (!always) continue;
        const float* here = learned_.Find(About(topic, part));
        sum += *always + (here ? *here : *strange);
        ++known;
    }
    return known == 0 ? 0 : sum / std::sqrt(known);
}

std::vector<std::uint32_t> Attention::Parts(const Words& said) {
    std::vector<std::uint32_t> parts;
    for (const std::string& word : said) parts.push_back(std::uint32_t(hashOf(Meaning(word))));
    if (!parts.empty()) parts.push_back(3 * parts.front());
    std::ranges::sort(parts);
    parts.erase(std::ranges::unique(parts).begin(), parts.end());
    return parts;
}

std::uint32_t Attention::About(std::string_view topic, std::uint32_t part) {
    return std::uint32_t(hashOf(topic)) + 5 * part;
}

}  // namespace homeserver::talk
