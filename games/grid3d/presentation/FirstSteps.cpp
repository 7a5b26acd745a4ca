#include "games/grid3d/presentation/FirstSteps.h"

#include <cmath>
#include <cstdio>
#include <sstream>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/show/Stage.h"
#include "engine/solid/SolidView.h"
#include "engine/touch/Touches.h"
#include "games/grid3d/board/GridMng.h"
#include "games/grid3d/presentation/BoardView.h"
#include "ui/Finger.h"

namespace grid3d {
using namespace engine;
namespace {

constexpr double kPatience = 5, kShortPatience = 2;  // seconds before the first step, and before the others
constexpr float kNear = 130;                         // units from where it points

std::vector<std::string> ReadSteps(World& world, const std::string& level) {
    const std::string number = level.substr(level.find('_') + 1);
    std::istringstream lines(
        world.System<Files>().Read(world.System<Folders>().content / "grid3d/first-steps.txt").value_or(""));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string word;
        if (!(words >> word) || word != number) continue;
        std::vector<std::string> steps;
        while (words >> word) steps.push_back(word);
        return steps;
    }
    return {};
}

/// None for a button.
std::optional<Cell> CellOf(const std::string& step) {
    Cell cell;
    return std::sscanf(step.c_str(), "%d-%d", &cell.x, &cell.y) == 2 ? std::optional(cell) : std::nullopt;
}

}  // namespace

void FirstSteps::OnStart() {
    steps_ = ReadSteps(GetWorld(), level);
    if (steps_.empty()) return SetEnabled(false);
    BuildScope building(GetWorld());
    hand_ = GetObject().Add("Hand");
    ui::TapAgain(ui::Finger(*hand_, {.name = "Finger"}));
    hand_->SetActive(false);
    GetWorld().System<Touches>().pressed.Add(*this, &FirstSteps::OnPress);
}

std::optional<Vec2> FirstSteps::Target() const {
    if (const auto cell = CellOf(steps_.front())) return board->TapPointOf(*cell);
    const Object* button = GetObject().FindBelow(steps_.front());
    if (!button) return {};
    return GetWorld().System<Stage>().ToScreen(*button) * button->GetTransform().Bounds().Center();
}

/// A tap that leads nowhere, or again to where the hand has pointed, is none.
bool FirstSteps::HasOwnIdea() const {
    const Walk* walk = grid->movement.CurrentWalk();
    return grid->selection.Selected() != inHand_ || (walk && walk->Goal() != goal_);
}

void FirstSteps::OnUpdate() {
    if (strays_ && HasOwnIdea()) steps_.clear();
    if (steps_.empty() || grid->IsBusy()) return;
    waited_ += GetWorld().clock.delta;
    const auto target = waited_ > kPatience ? Target() : std::nullopt;
    if (!target) return Hide();
    ShowAt(GetWorld().System<Stage>().ToScreen(GetObject()).Inverse() * *target);
}

void FirstSteps::ShowAt(Vec2 place) {
    constexpr float kLow = 200, kPull = 130;  // units
    // A knob is to be pulled up, not tapped.
    if (steps_.front() == "Knob") place.y += kPull * float(std::pow(std::sin(waited_ * 2), 2));
    if (GetTransform().RightToLeft()) place.x = -place.x;
    const bool isLow = place.y < GetTransform().Bounds().y + kLow;
    hand_->GetTransform().SetPosition(place).SetRotation(isLow ? 180 : 0);  // then it comes from above
    hand_->SetActive(true);
}

void FirstSteps::Hide() { hand_->SetActive(false); }

void FirstSteps::OnPress(const Touch& touch) {
    if (steps_.empty()) return;
    waited_ = kPatience - kShortPatience;
    Hide();
    const auto target = Target();
    Stage& stage = GetWorld().System<Stage>();
    const Affine toPage = stage.ToScreen(GetObject()).Inverse();
    strays_ = !target || Distance(toPage * touch.position, toPage * *target) >= kNear;
    if (strays_) {
        inHand_ = grid->selection.Selected();
        if (stage.Touched(touch.position) != board->view.Get()) steps_.clear();
        return;
    }
    goal_ = CellOf(steps_.front());
    steps_.erase(steps_.begin());
}

}  // namespace grid3d
