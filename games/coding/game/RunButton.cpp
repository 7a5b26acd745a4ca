#include "games/coding/game/RunButton.h"

#include "engine/core/World.h"
#include "engine/show/Group.h"
#include "games/coding/game/TinkerpawDataHolder.h"
#include "ui/Corners.h"
#include "ui/LateTaps.h"

namespace Tinkerpaw {
using namespace engine;

void RunButton::OnCreate() {
    CodingGame& game = holder->Game();
    for (auto* change : {&game.compiler.onCompilingEvent, &game.compiler.onCompleteEvent, &game.events.OnStopClick})
        change->Add(*this, &RunButton::Change);
    Show();
}

void RunButton::Show() {
    const bool runs = holder->Game().compiler.IsCompiling();
    run->GetObject().SetActive(!runs);
    stop->GetObject().SetActive(runs);
}

void RunButton::Change() {
    if (run->GetObject().ActiveSelf() != holder->Game().compiler.IsCompiling()) return;
    Show();
    StopRoutines();
    StartRoutine(ui::AnswerLater(*GetObject().Get<Group>()));
}

RunButton& AddRunButton(Object& page, TinkerpawDataHolder& holder) {
    BuildScope building(page.GetWorld());
    constexpr float kWidth = 208;
    Object& place = page.Add("RunButton");
    place.GetTransform().SetSize({kWidth, kWidth});
    ui::PlaceInCorner(place, ui::Corner::BottomEnd, {158, 116});
    place.Add<Group>();
    RunButton& button = place.Add<RunButton>();
    button.holder = holder;
    button.run = ui::IconButton(
        place,
        {.name = "Run", .icon = "ui/play", .tone = ui::tone::go, .width = kWidth, .sound = "", .onClick = [&holder] {
             holder.RunCode();
         }});
    button.stop = ui::IconButton(
        place, {.name = "Stop", .icon = "coding/stop", .tone = ui::tone::stop, .width = kWidth, .onClick = [&holder] {
                    holder.StopCode();
                }});
    return button;
}

}  // namespace Tinkerpaw
