#pragma once

#include "engine/core/Signal.h"

namespace grid3d {

class ObjInfo;

/// The one thing on the board that the child has in hand.
class SelectionManager final {
public:
    engine::Signal<> OnObjectSelect;

    ObjInfo* Selected() const { return selected_; }
    void SetNewSelection(ObjInfo& object) {
        selected_ = &object;
        OnObjectSelect.Raise();
    }
    void ClearSelection() { selected_ = nullptr; }

private:
    ObjInfo* selected_ = nullptr;
};

}  // namespace grid3d
