#include "foundation/settings/BaseSettings.h"

#include <algorithm>
#include <array>

namespace foundation {
namespace {

constexpr std::array kNames{"language", "quality", "region", "NONE"};

}  // namespace

BaseSettings::Table BaseSettings::DefaultSettings() {
    return {{Settings::Language, "NOT_SET"}, {Settings::Quality, "h"}, {Settings::Region, "NOT_SET"}};
}

std::string BaseSettings::Convert(Settings setting) { return kNames[std::size_t(setting)]; }

BaseSettings::Settings BaseSettings::Convert(const std::string& name) {
    return Settings(std::find(kNames.begin(), kNames.end() - 1, name) - kNames.begin());  // the last one is NONE
}

}  // namespace foundation
