#include "engine/touch/Keys.h"

namespace engine {

void Keys::Press(Key key) {
    held_.insert(key);
    pressed.Raise(key);
}

void Keys::Release(Key key) { held_.erase(key); }

bool Keys::Held(Key key) const { return held_.contains(key); }

}  // namespace engine
