#pragma once

#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace hub {

/// A spot in a room that looks different at each visit.
class Station final : public engine::Component {
public:
    std::string stationID;                           // under which the device remembers what has been seen
    std::vector<engine::Ref<engine::Object>> skins;  // one is shown

private:
    void OnEnable() override;
};

}  // namespace hub
