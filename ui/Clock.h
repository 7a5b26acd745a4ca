#pragma once

#include <string>

namespace engine {
class Label;
class Object;
class Picture;
}  // namespace engine

namespace ui {

/// A time that runs, in the corner where reading ends.
struct Clock {
    engine::Object& object;
    engine::Picture& dial;
    engine::Label& time;
};
Clock AddClock(engine::Object& page, const std::string& picture, float width);

}  // namespace ui
