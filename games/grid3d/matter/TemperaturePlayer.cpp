#include "games/grid3d/matter/TemperaturePlayer.h"

#include <algorithm>
#include <cmath>

#include "games/grid3d/matter/MeltableManager.h"

namespace grid3d {
namespace {

constexpr float kHeadHeight = 11.4f;  // of the robot
constexpr int kDegreesPerSound = 10;

}  // namespace

bool TemperaturePlayer::CanOpen() const {
    const ObjInfo& robot = grid_.board.Robot();
    return !grid_.IsOver() && grid_.selection.Selected() == &robot && !robot.mover.IsMoving();
}

void TemperaturePlayer::SetActive(bool active) {
    isActive_ = active;
    temperature_ = kResetTemp;
    grid_.robotIsAtWork = active;
}

void TemperaturePlayer::SetTemperature(float degrees) {
    const int next = std::clamp(int(std::ceil(degrees)), kMinTemp, kMaxTemp);
    if (!isActive_ || next == temperature_) return;
    if (next / kDegreesPerSound != temperature_ / kDegreesPerSound)
        grid_.notifications.OnSound.Raise(next > temperature_ ? GlimmerSound::Warmer : GlimmerSound::Colder);
    temperature_ = next;
}

void TemperaturePlayer::Update(float) {
    if (!isActive_) return;
    if (CanOpen())
        meltables_.HandleTemperature(temperature_);
    else
        Close();
}

void TemperaturePlayer::Show(std::vector<engine::PlacedPiece>& pieces) const {
    if (temperature_ == kResetTemp) return;
    const bool isWarm = temperature_ > kResetTemp;
    const engine::Vec3 robot = grid_.board.Robot().mover.position;
    for (const Cell step : {Cell{0, 1}, Cell{0, -1}, Cell{-1, 0}, Cell{1, 0}}) {
        const BoardNode* node = grid_.board.GetNode(CellAt(robot) + step);
        if (node && node->HasFloor())
            pieces.push_back({.piece = isWarm ? "warmth" : "cold", .position = CenterOf(node->gridPos)});
    }
    const float range = float(isWarm ? kMaxTemp - kResetTemp : kResetTemp - kMinTemp);
    const float size = 0.5f + 0.6f * float(std::abs(temperature_ - kResetTemp)) / range;
    const float flicker = isWarm ? 1 + 0.15f * std::sin(grid_.FlickerTime() * 11) : 1;
    pieces.push_back({.piece = isWarm ? "flame" : "frost",
                      .position = {robot.x, robot.y, kHeadHeight},
                      .size = {size, size, size * flicker}});
}

void TemperaturePlayer::Hear(std::vector<std::string_view>& sounds) const {
    if (temperature_ != kResetTemp) sounds.push_back("thinking-heat");
}

}  // namespace grid3d
