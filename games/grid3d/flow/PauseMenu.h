#pragma once

#include <string>

namespace engine {
class Object;
}
namespace ui {
class Popup;
}

namespace grid3d {

class SoundManager;

/// For a child who wants a break, or less noise. `level` is its name, such as "Level_6".
ui::Popup& AddPauseMenu(engine::Object& page, const std::string& level, SoundManager& sounds);

}  // namespace grid3d
