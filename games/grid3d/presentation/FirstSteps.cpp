#include "games/grid3d/presentation/FirstSteps.h"

#include <cmath>
#include <cstdio>
#include <sstream>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/show/Stage.h"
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
    Cell cell;
    if (std::sscanf(steps_.front().c_str(), "%d-%d", &cell.x, &cell.y) == 2) return board->TapPointOf(cell);
    const Object* button = GetObject().FindBelow(steps_.front());
    if (!button) return {};
    return GetWorld().System<Stage>().ToScreen(*button) * button->GetTransform().Bounds().Center();
}

void FirstSteps::OnUpdate() {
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
    const auto target = Target();
    const Affine toPage = GetWorld().System<Stage>().ToScreen(GetObject()).Inverse();
    const bool isMeant = target && Distance(toPage * touch.position, toPage * *target) < kNear;
    if (isMeant)
        steps_.erase(steps_.begin());
    else
        steps_.clear();
    waited_ = kPatience - kShortPatience;
    Hide();
}

}  // namespace grid3d
