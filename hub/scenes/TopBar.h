#pragma once

namespace engine {
class Object;
}

namespace hub {

class TopBarManager;

TopBarManager& AddTopBar(engine::Object& page);

}  // namespace hub
