#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace grid3d {

/// Small needles that point anywhere. The stronger the magnet, the more of them agree.
class MagnetAlignmentUI final : public engine::Component {
public:
    /// By strength, from 1 to 3.
    void Align(int strength);

private:
    void OnCreate() override;

    std::vector<engine::Ref<engine::Object>> arrows_;  // in any order
    int aligned_ = 0;
};

}  // namespace grid3d
