#pragma once

#include <functional>
#include <map>

#include "engine/core/Component.h"
#include "games/escaperoom/story/Playthrough.h"

namespace engine {
class Picture;
}

namespace EscapeRoom {

/// The wall that a child looks at, with everything on it.
class WallView final : public engine::Component {
public:
    std::function<void(int thing)> onTouch, onHold;
    std::function<bool(int thing)> answers;  // whether a touch on it means this thing

    void Show(const Playthrough& play);
    /// One state follows the other: of two changes at once, each is seen.
    void Change(const Playthrough& play, int thing, const std::string& state);
    /// Whether something has changed so lately that a child still looks at it.
    bool IsChanging() const;
    /// A child that leaves doesn't want to see the rest.
    void Settle() { changed_.clear(); }
    void ShakeHead(int thing);
    /// What lies under a point of the screen, from front to back.
    std::vector<int> At(engine::Vec2 point) const;

private:
    void ShowLook(int thing, const State* look);

    std::map<int, engine::Ref<engine::Picture>> pictures_;
    std::map<int, double> changed_;  // when each has its last look
};

WallView& AddWallView(engine::Object& page);

}  // namespace EscapeRoom
