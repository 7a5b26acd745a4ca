#include "games/escaperoom/play/WallView.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/show/Canvas.h"
#include "engine/show/Picture.h"
#include "engine/show/Stage.h"
#include "engine/touch/Handlers.h"
#include "ui/Picture.h"

namespace EscapeRoom {
using namespace engine;
namespace {

constexpr double kSeen = 0.7, kHold = 1.5;  // seconds

/// Tells a tap from a finger that stays.
class Touchable final : public Component, public PressHandler, public ClickHandler {
public:
    std::function<void()> onTouch, onHold;

private:
    void OnPress(const Touch&) override {
        held_ = false;
        StopRoutines();
        StartRoutine([this]() -> Routine<> {
            co_await Seconds(kHold);
            held_ = true;
            onHold();
        });
    }
    void OnRelease(const Touch&) override { StopRoutines(); }
    void OnClick(const Touch&) override {
        if (!held_) onTouch();
    }

    bool held_ = false;
};

}  // namespace

void WallView::Show(const Playthrough& play) {
    StopRoutines();
    GetObject().DestroyChildren();
    pictures_.clear();
    changed_.clear();
    BuildScope building(GetWorld());
    const auto& things = play.GetAdventure().things;
    for (int i = 0; i < int(things.size()); ++i) {
        if (things[i].wall != play.WallSeen()) continue;
        Picture& picture = ui::Picture(*this, "", {.name = things[i].name});
        picture.touchable = answers(i);
        Touchable& touchable = picture.GetObject().Add<Touchable>();
        touchable.onTouch = [this, i] { onTouch(i); };
        touchable.onHold = [this, i] { onHold(i); };
        pictures_[i] = picture;
        ShowLook(i, play.LookOf(i));
    }
}

void WallView::ShowLook(int thing, const State* look) {
    Picture& picture = *pictures_.at(thing);
    picture.GetObject().SetActive(look != nullptr);
    if (!look) return;
    const Rect& place = look->place;
    const Vec2 middle{place.x + place.width / 2 - Canvas::kLandscape.x / 2,
                      Canvas::kLandscape.y / 2 - place.y - place.height / 2};
    picture.GetTransform().SetPosition(middle).SetSize({place.width, place.height});
    picture.SetSprite(look->picture);
}

void WallView::Change(const Playthrough& play, int thing, const std::string& state) {
    if (!pictures_.contains(thing)) return;
    const auto& states = play.GetAdventure().things[thing].states;
    const auto look = std::ranges::find(states, state, &State::name);
    if (look == states.end()) return;
    const double now = GetWorld().clock.now;
    const double wait = changed_.contains(thing) ? std::max(0.0, changed_[thing] + kSeen - now) : 0;
    changed_[thing] = now + wait;
    const auto show = [this, thing, look = *look] {
        ShowLook(thing, look.picture.empty() ? nullptr : &look);
        Object& object = *pictures_.at(thing);
        object.GetTransform().SetScale(0.94f);
        Scale(object, 1, 0.3).SetEase(Ease::OutBack);
    };
    if (wait == 0) return show();
    StartRoutine([wait, show]() -> Routine<> {
        co_await Seconds(wait);
        show();
    });
}

bool WallView::IsChanging() const {
    return std::ranges::any_of(
        changed_, [now = GetWorld().clock.now](const auto& change) { return change.second + kSeen > now; });
}

void WallView::ShakeHead(int thing) {
    if (pictures_.contains(thing)) Turn(*pictures_[thing], 3, 0.08).Swing(4);
}

std::vector<int> WallView::At(Vec2 point) const {
    std::vector<int> found;
    for (const auto& [thing, picture] : pictures_) {
        if (!picture->touchable || !picture->GetObject().ActiveInScene()) continue;
        if (picture->Covers(GetWorld().System<Stage>().ToScreen(*picture).Inverse() * point)) found.push_back(thing);
    }
    std::ranges::reverse(found);
    return found;
}

WallView& AddWallView(Object& page) {
    Object& wall = page.Add("Wall");
    // Rooms stay as they are, whichever way one reads.
    wall.GetTransform().SetSize(Canvas::kLandscape).SetDirection(Direction::LeftToRight);
    return wall.Add<WallView>();
}

}  // namespace EscapeRoom
