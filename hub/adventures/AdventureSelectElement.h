#pragma once

#include <vector>

#include "backend/records/EscapeRoomInfo.h"
#include "engine/core/Component.h"
#include "engine/motion/Tween.h"
#include "hub/adventures/AdventureDefinition.h"

namespace engine {
class Object;
class Picture;
}  // namespace engine

namespace hub {

/// One adventure to choose: in the clouds, behind a padlock, open, or solved.
class AdventureSelectElement final : public engine::Component {
public:
    enum class State { Hidden, Locked, Unlocked, Completed };

    backend::EscapeRoomInfo info;
    AdventureDefinition def;
    engine::Ref<engine::Object> hiddenObject, cover, lockedObject, unlockedObject, completedObject;
    engine::Ref<engine::Object> padlock;
    engine::Ref<engine::Picture> lock;  // on it
    engine::Ref<engine::Picture> medal;
    std::vector<engine::Ref<engine::Object>> stars;  // those that were won

    State GetState() const { return state_; }
    void SetElementVisuals(State state, int starsGotten);
    /// The padlock springs open, and the adventure can be played.
    void Unlock();

private:
    void OnDisable() override { nudging_.Stop(); }
    void Nudge();
    void PopIn();  // the medal

    State state_ = State::Hidden;
    engine::Tween nudging_;
};

}  // namespace hub
