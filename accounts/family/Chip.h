#pragma once

#include <string>

#include "engine/math/Geometry.h"

namespace engine {
class Object;
}
namespace ui {
class SelectableElementBase;
}

namespace accounts {

/// A short word among several, of which one is chosen. The text may be a key of the language tables.
ui::SelectableElementBase& AddChip(engine::Object& parent, const std::string& name, const std::string& text,
                                   engine::Vec2 size);

}  // namespace accounts
