#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "games/pipes_oneline/pipes/progress/MissionData.h"

namespace Pipes {

std::string WriteMissionsXml(const std::vector<MissionData>& missions);
/// Knows this one form and nothing else of XML. None for any other text, and for more than a game can have.
std::optional<std::vector<MissionData>> ReadMissionsXml(std::string_view text);

}  // namespace Pipes
