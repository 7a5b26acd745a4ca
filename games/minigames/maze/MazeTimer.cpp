#include "games/minigames/maze/MazeTimer.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "ui/Corners.h"
#include "ui/Labels.h"
#include "ui/Picture.h"

namespace minigames::Maze {
using namespace engine;

void MazeTimer::OnStart() { StartRoutine(Count()); }

Routine<> MazeTimer::Count() {
    constexpr int kMinute = 60, kHour = 3600;  // after an hour it begins anew
    const double began = GetWorld().clock.now;
    for (;;) {
        const int seconds = int(GetWorld().clock.now - began) % kHour;
        const std::string rest = std::to_string(seconds % kMinute);
        digits->SetText(std::to_string(seconds / kMinute) + (rest.size() < 2 ? ":0" : ":") + rest);
        co_await Seconds(1 - std::fmod(GetWorld().clock.now - began, 1));
    }
}

void MazeTimer::StopTimerMove(Vec2 place) {
    StopRoutines();
    GetObject().MoveToFront();
    MoveInWorld(*this, place, 0.6).SetEase(Ease::InOutSine);
}

MazeTimer& AddTimer(Object& page) {
    Object& object = page.Add("Timer");
    object.GetTransform().SetSize({290, 108});
    ui::PlaceInCorner(object, ui::Corner::TopEnd, {197, 120});
    ui::AddSlab(object, ui::slab::pill);
    ui::Picture(object, "maze/clock", {.position = {-84, 4}, .width = 76});
    MazeTimer& timer = object.Add<MazeTimer>();
    timer.digits = ui::Text(object, {.name = "Time",
                                     .size = 60,
                                     .font = ui::FontType::Bold,
                                     .align = TextAlign::Center,
                                     .wrap = false,
                                     .direction = TextDirection::LeftToRight});
    timer.digits->GetTransform().SetPosition({38, 2}).SetSize({170, 80});
    return timer;
}

}  // namespace minigames::Maze
