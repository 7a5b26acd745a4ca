#include "avatar/figure/AvatarBody.h"

#include <strings.h>

#include <algorithm>
#include <array>
#include <charconv>

#include "engine/data/Text.h"

namespace avatar {
using engine::ReplaceAll;
namespace {

const std::array<std::string, 12> kTypeNames{"Body",   "Hair",  "Eyes",    "Nose",       "Mouth", "Top",
                                             "Bottom", "Shoes", "Glasses", "SmallItems", "Color", "NONE"};

struct BodyWords {
    AvatarBody body;
    std::string skin, word;
};
const std::array<BodyWords, 3> kBodies{{{AvatarBody::Slim, "BODY Slim", "SLIM"},
                                        {AvatarBody::Big, "BODY Big", "BIG"},
                                        {AvatarBody::Wheelchair, "BODY Wheelchair", "WHEELCHAIR"}}};
const std::string kBody = "[BODY]", kWheel = "[WHEEL]", kOnWheels = "WHEELCHAIR_";

}  // namespace

SkeletalAvatarSkinType GetSkinType(const std::string& category) {
    std::size_t number = 0;
    const char* end = category.data() + category.size();
    if (std::from_chars(category.data(), end, number).ptr == end && !category.empty())
        return SkeletalAvatarSkinType(std::min(number, kTypeNames.size() - 1));
    const auto name = std::ranges::find_if(
        kTypeNames, [&](const std::string& each) { return strcasecmp(each.c_str(), category.c_str()) == 0; });
    return name == kTypeNames.end() ? SkeletalAvatarSkinType::NONE : SkeletalAvatarSkinType(name - kTypeNames.begin());
}

const std::string& NameOf(SkeletalAvatarSkinType type) { return kTypeNames[std::size_t(type)]; }

AvatarBody GetBodyFromSkinName(const std::string& skin) {
    const auto body = std::ranges::find(kBodies, skin, &BodyWords::skin);
    return body == kBodies.end() ? AvatarBody::Slim : body->body;
}

std::string ReplaceBodyPlaceholder(const std::string& skin, AvatarBody body) {
    const auto words = std::ranges::find(kBodies, body, &BodyWords::body);
    return ReplaceAll(ReplaceAll(skin, kWheel, body == AvatarBody::Wheelchair ? kOnWheels : ""), kBody,
                      words == kBodies.end() ? "" : words->word);
}

std::string WithPlaceholders(SkeletalAvatarSkinType type, const std::string& skin) {
    const std::size_t slash = skin.find('/');
    if (slash == std::string::npos) return skin;
    const std::string folder = skin.substr(0, slash + 1);
    std::string name = skin.substr(slash + 1);
    if (type == SkeletalAvatarSkinType::Shoes) {
        for (const std::string& mark : {kWheel, kOnWheels}) name = ReplaceAll(name, mark, "");
        return folder + kWheel + name;
    }
    for (const BodyWords& body : kBodies)
        if (name.starts_with(body.word + "_")) return folder + kBody + name.substr(body.word.size());
    return skin;
}

}  // namespace avatar
