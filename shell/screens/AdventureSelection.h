#pragma once

#include <memory>

#include "backend/records/EscapeRoomInfo.h"
#include "engine/core/Signal.h"

namespace backend {
struct ChildProfile;
}

namespace shell {

/// The screen on which a child chooses an adventure, and which runs it.
class AdventureSelection {
public:
    virtual ~AdventureSelection() = default;

    engine::Signal<> OnExitedAdventureSelectionScreen;
    engine::Signal<const backend::EscapeRoomInfo&> OnAdventureSelected, OnAdventureStarted, OnAdventureQuitted;
    engine::Signal<const backend::EscapeRoomInfo&, int> OnAdventureFinished;  // with the experience gained

    virtual void Init(const std::shared_ptr<backend::ChildProfile>& child) = 0;
    virtual void ShowNewBotPart() = 0;
};

}  // namespace shell
