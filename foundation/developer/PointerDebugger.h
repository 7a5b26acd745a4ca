#pragma once

#include "engine/core/Component.h"

namespace engine {
struct Touch;
}

namespace foundation {

/// Logs where the screen is touched, and what lies there, while the backend's settings ask for it.
class PointerDebugger final : public engine::Component {
public:
    static constexpr char kTypeName[] = "foundation::PointerDebugger";

private:
    void OnStart() override;
    void LogPress(const engine::Touch& touch) const;
};

}  // namespace foundation
