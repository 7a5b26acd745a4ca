#include "engine/touch/Keys.h"

#include "engine/core/World.h"

namespace engine {

void Keys::Press(Key key) {
    State& state = states_[key];
    if (!state.held) state = {true, world_.clock.frame + 1};
    pressed.Raise(key);
}

void Keys::Release(Key key) { states_[key].held = false; }

bool Keys::Held(Key key) const {
    const auto found = states_.find(key);
    return found != states_.end() && found->second.held;
}

bool Keys::Pressed(Key key) const {
    const auto found = states_.find(key);
    return found != states_.end() && found->second.frame == world_.clock.frame;
}

}  // namespace engine
