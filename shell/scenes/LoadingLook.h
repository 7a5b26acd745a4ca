#pragma once

#include "engine/core/Object.h"

namespace engine {
class Picture;
}

namespace shell {

/// What is seen while the app starts: Quilly on her hill under the app's name, and a bar. The intro and the loading
/// screen after it look the same, so that nothing jumps.
struct LoadingLook {
    engine::Object& bar;
    engine::Picture& fill;
};
LoadingLook AddLoadingLook(engine::Object& page);

}  // namespace shell
