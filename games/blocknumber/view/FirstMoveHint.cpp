#include "games/blocknumber/view/FirstMoveHint.h"

#include <algorithm>

#include "engine/core/World.h"
#include "games/blocknumber/game/LevelFlowManager.h"
#include "games/blocknumber/view/LevelView.h"
#include "ui/Finger.h"

namespace blocknumber {
using namespace engine;

namespace {

/// One that counts steps is a riddle, and the shortest way may be wrong.
bool IsNumberToCarry(const Block& block) { return block.type == BlockType::WhiteNumber && !block.isGone; }

}  // namespace

void FirstMoveHint::OnCreate() { flow->OnLevelWasCreated.Add(*this, &FirstMoveHint::Begin); }

void FirstMoveHint::Begin(LevelPlay& play) {
    Hide();
    const auto count = [&](auto condition) { return std::ranges::count_if(play.Grid().GridData(), condition); };
    if (count([](const auto& block) { return IsNumberToCarry(*block); }) != 1) return;
    if (count([](const auto& block) { return block->type == BlockType::Assist; }) != 1) return;
    const auto restart = [this] {
        Hide();
        running_ = StartRoutine(ShowLater());
    };
    play.OnLift.Add(*this, [restart](const Block&) { restart(); });
    play.OnPlace.Add(*this, [restart](const Block&) { restart(); });
    play.OnPathMovementStart.Add(*this, [this] { Hide(); });
    play.OnPathMovementComplete.Add(*this, restart);
    play.OnPortalActivated.Add(*this, [this] { Hide(); });
    restart();
}

std::optional<Cell> FirstMoveHint::NextTap() const {
    const LevelPlay& play = flow->Play();
    const auto find = [&](auto condition) -> std::optional<Cell> {
        const auto& blocks = play.Grid().GridData();
        const auto found = std::ranges::find_if(blocks, condition);
        return found == blocks.end() ? std::nullopt : std::optional((*found)->cell);
    };
    if (play.ActiveLiftable()) return find([](const auto& block) { return block->type == BlockType::Assist; });
    if (const auto number = find([](const auto& block) { return IsNumberToCarry(*block); })) return number;
    return play.PortalPosition();
}

Routine<> FirstMoveHint::ShowLater() {
    constexpr double kSecondsToLook = 1.8;  // also for a door to open
    co_await Seconds(kSecondsToLook);
    const auto cell = NextTap();
    if (!cell) co_return;
    BuildScope building(GetWorld());
    Object& hand = ui::Finger(view->Front(), {.tip = LevelView::PlaceOf(*cell) + Vec2{10, 10}});
    hand_ = hand;
    ui::TapAgain(hand);
}

void FirstMoveHint::Hide() {
    StopRoutine(running_);
    if (hand_) hand_->Destroy();
}

}  // namespace blocknumber
