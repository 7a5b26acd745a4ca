#include "games/coding/tutorial/HandTutorials.h"

#include <algorithm>
#include <span>

#include "engine/core/World.h"
#include "engine/touch/Touches.h"
#include "games/coding/editor/CodeManager.h"
#include "games/coding/editor/CodeView.h"
#include "games/coding/editor/CommandBar.h"
#include "games/coding/game/RunButton.h"
#include "games/coding/game/TinkerpawDataHolder.h"
#include "ui/Popup.h"

namespace Tinkerpaw {
using namespace engine;

void HandTutorial::StartAnimation() {
    done->Add(*this, [this] {
        if (!isDone()) return;
        StopRoutines();
        hand->Hide();
        ConfirmAction();
    });
    GetWorld().System<Touches>().pressed.Add(*this, [this](const Touch&) { Begin(kSecondsOfSilence); });
    Begin(0);
}

void HandTutorial::Begin(double secondsBefore) {
    StopRoutines();
    hand->Hide();
    StartRoutine(Repeat(secondsBefore));
}

Routine<> HandTutorial::Repeat(double secondsBefore) {
    for (co_await Seconds(secondsBefore);; co_await Seconds(kSecondsBetween))
        if (!IsChildBusy()) co_await Show();
}

/// With a finger, with something to read, or watching the program run.
bool HandTutorial::IsChildBusy() const {
    const World& world = GetWorld();
    return !GetWorld().System<Touches>().Down().empty() ||
           std::ranges::any_of(world.FindAll<ui::Popup>(), &ui::Popup::IsOpen) ||
           world.Find<TinkerpawDataHolder>()->Game().compiler.IsCompiling();
}

Routine<> ClickTutorialAnimation::Show() {
    if (Object* const there = target()) co_await hand->PointAt(there);
}

bool TutorialCommandAnimation::LinesAreFilled() const {
    const auto first = std::span(codeManager->Lines().Lines()).first(lines);
    return std::ranges::none_of(first, [](const LineLogic& line) { return line.Items().empty(); });
}

Routine<> TutorialCommandAnimation::Show() {
    if (LinesAreFilled()) co_return co_await hand->PointAt(GetWorld().Find<RunButton>()->GetObject());
    const CodeView& view = *codeManager->view;
    const auto& all = codeManager->Lines().Lines();
    const auto isEmpty = [](const LineLogic& line) { return line.Items().empty(); };
    const auto empty = std::ranges::find_if(all, isEmpty);
    // One that the child has put further below, or else a new one.
    const auto other = std::find_if_not(empty, all.end(), isEmpty);
    const CodeItemObj* const piece = other == all.end() ? codeManager->bar->GetObject().GetInChildren<CodeItemObj>()
                                                        : view.Find(other->Items()[0].id);
    if (!piece) co_return;
    const Vec2 place = view.FirstPlaceIn(std::size_t(empty - all.begin()), piece->piece);
    co_await hand->Drag(piece->piece, piece->GetObject(), place);
}

void ScrollTutorialAnimation::OnEnable() {
    GetWorld().System<Touches>().pressed.Add(*this, [this](const Touch&) { End(); });
    StartRoutine(Show());
}

Routine<> ScrollTutorialAnimation::Show() {
    constexpr double kSecondsBefore = 1.5, kSecondsToSee = 1, kGlide = 0.9;
    constexpr std::size_t kPushedLine = 5;
    co_await Seconds(kSecondsBefore);  // the program comes into its lines
    CodeView& view = *codeManager->view;
    const std::size_t last = codeManager->Lines().Lines().size() - 1;
    co_await hand->PushUp(view.GetObject().FindBelow("Line" + std::to_string(kPushedLine)), 3 * LineLogic::kBaseSizeY,
                          [&] { view.ScrollTo(last, kGlide); });
    co_await Seconds(kSecondsToSee);
    view.ScrollTo(0, kGlide);
    End();
}

void ScrollTutorialAnimation::End() {
    hand->Hide();
    GetObject().Destroy();
}

}  // namespace Tinkerpaw
