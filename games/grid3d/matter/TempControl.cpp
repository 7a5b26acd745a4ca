#include "games/grid3d/matter/TempControl.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/show/Stage.h"
#include "games/grid3d/matter/SliderUI.h"
#include "games/grid3d/matter/TemperaturePlayer.h"
#include "games/grid3d/presentation/BoardView.h"
#include "ui/Corners.h"

namespace grid3d {
using namespace engine;
namespace {

/// Opens the slider when the child asks for it, and shows what becomes of it.
class TempControl final : public Component {
public:
    GridMng* grid = nullptr;
    TemperaturePlayer* warmth = nullptr;
    Ref<SliderUI> panel;
    Ref<Object> button;

    void OnClick() {
        if (warmth->IsActive()) return warmth->Close();
        ObjInfo& robot = grid->board.Robot();
        if (grid->selection.Selected() != &robot) grid->Select(robot);
        if (warmth->CanOpen()) warmth->Open();
    }

private:
    void OnUpdate() override {
        if (grid->IsOver()) button->SetActive(false);
        if (warmth->IsActive() == panel->IsShown()) return;
        if (warmth->IsActive())
            panel->Show(RobotIsLeft(), float(warmth->Temperature()));
        else
            panel->Hide();
    }
    bool RobotIsLeft() const {
        const auto* view = GetObject().GetInChildren<BoardView>();
        const Cell robot = CellAt(grid->board.Robot().mover.position);
        return !view || view->ScreenOf(robot).x <= GetWorld().System<Stage>().Screen().x / 2;
    }
};

}  // namespace

void AddTempControl(Object& page, GridMng& grid) {
    if (!std::ranges::count(grid.board.Objects(), ObjType::Ice, &ObjInfo::objType)) return;
    BuildScope building(page.GetWorld());
    TempControl& control = page.Add<TempControl>();
    control.grid = &grid;
    control.warmth = grid.Find<TemperaturePlayer>();
    control.panel = AddSliderUI(page, {.name = "Warmth",
                                       .track = "robot-board/warmth-track",
                                       .high = "robot-board/fire",
                                       .low = "robot-board/snowflake",
                                       .min = TemperaturePlayer::kMinTemp,
                                       .max = TemperaturePlayer::kMaxTemp});
    control.panel->slider->onChange.Bind([warmth = control.warmth](float degrees) { warmth->SetTemperature(degrees); });
    control.button = ui::CornerButton(page, ui::Corner::BottomEnd,
                                      {.name = "WarmthButton",
                                       .icon = "robot-board/thermometer",
                                       .onClick = [&control] { control.OnClick(); }})
                         .GetObject();
}

}  // namespace grid3d
