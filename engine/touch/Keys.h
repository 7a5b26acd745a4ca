#pragma once

#include <set>
#include <string>

#include "engine/core/Signal.h"

namespace engine {

class World;

/// Keys that write a character have its code.
enum class Key : int {
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Escape = 27,
    Delete = 127,
    Left = 0x10000,
    Right,
    Up,
    Down,
    Home,
    End,
    Shift,
    Control,
};

/// The keyboard: world.System<Keys>().
class Keys final {
public:
    explicit Keys(World&) {}

    void Press(Key key);
    void Release(Key key);
    /// Text as the person meant it, put together by the system's input method.
    void Type(const std::string& text) { typed.Raise(text); }

    bool Held(Key key) const;

    /// Somebody wants text: a phone shows its keyboard.
    void SetTextWanted(bool wanted) {
        if (wanted == textWanted_) return;
        textWanted_ = wanted;
        onTextWanted.Raise(wanted);
    }
    Signal<bool> onTextWanted;

    SceneSignal<Key> pressed;  // also when the key repeats; the window leaves that out for Return and Escape
    Signal<const std::string&> typed;

private:
    std::set<Key> held_;
    bool textWanted_ = false;
};

}  // namespace engine
