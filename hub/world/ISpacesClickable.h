#pragma once

namespace hub {

/// Something in a room that answers taps. A touch that begins on it doesn't lead the child's figure.
class ISpacesClickable {
public:
    virtual ~ISpacesClickable() = default;

    /// Off while something lies over the room.
    virtual void SetState(bool active) = 0;
};

}  // namespace hub
