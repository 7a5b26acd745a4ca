#pragma once

#include "engine/core/Component.h"

namespace shell {

/// Gives the camera beside it the view of a phone on a tablet, with bars above and below, when the backend asks for it.
/// The app has no use for it yet.
class ResolutionSetter final : public engine::Component {
private:
    void OnStart() override;
};

}  // namespace shell
