#pragma once

#include <string>
#include <vector>

#include "games/grid3d/board/GridDataInterpreter.h"
#include "games/grid3d/board/NotifCenter.h"
#include "games/grid3d/lasers/LaserManager.h"
#include "games/grid3d/lasers/WoodDestruction.h"
#include "games/grid3d/level/LevelData.h"
#include "games/grid3d/magnets/MagnetManager.h"
#include "games/grid3d/matter/MeltableManager.h"
#include "games/grid3d/movement/Pathfinding.h"

namespace grid3d {

/// A board on which things walk at once. Its gates follow their buttons and receivers.
class PlayedBoard final {
public:
    Board board;
    NotifCenter notifications;
    GridDataInterpreter rules{board, notifications};
    MeltableManager meltables{board, rules};
    WoodDestruction wood{board, rules};
    LaserManager lasers{board, notifications};
    MagnetManager magnets{board, rules};
    ObjInfo* selected = &board.Robot();
    bool won = false;

    explicit PlayedBoard(const LevelData& level) : board(level) {
        const auto open = [this](int number) {
            for (const Cell gate : GatesOf(number)) rules.OpenGate(gate);
        };
        const auto close = [this](int number) {
            for (const Cell gate : GatesOf(number)) rules.CloseGate(gate);
        };
        notifications.GateBtPressAttempt.Add(open);
        notifications.GateReceiverOnAttempt.Add(open);
        notifications.GateBtClearAttempt.Add(close);
        notifications.GateReceiverOffAttempt.Add(close);
        magnets.OnAttraction.Add([this](ObjInfo& cube, Cell next) {
            rules.UpdateGridDataForMoveStep(cube, rules.GetBoard().GetNode(cube)->gridPos, next);
        });
        Wait(0);
    }
    explicit PlayedBoard(const std::string& text) : PlayedBoard(ReadLevel(text)) {}

    void Wait(float seconds) {
        constexpr float kFrame = 0.05f;
        for (float time = 0; time <= seconds; time += kFrame) {
            magnets.Update();
            meltables.Update(kFrame);
            wood.Update(kFrame);
            lasers.Update();
        }
    }

    void Warm(int degrees, float seconds) {
        constexpr float kFrame = 0.05f;
        for (float time = 0; time < seconds; time += kFrame) {
            meltables.HandleTemperature(degrees);
            Wait(0);
        }
    }

    bool Select(Cell cell) {
        ObjInfo* object = board.GetNode(cell)->aboveBlockGO;
        if (!object || !rules.ObjectCanBeSelected(*object) || wood.IsBurning()) return false;
        selected = object;
        return true;
    }

    /// False when no way leads there, or it ends too early.
    bool Tap(Cell end) {
        const auto way = FindPath(rules, *selected, end);
        for (std::size_t i = 1; i < way.size(); ++i) {
            if (rules.CheckPathNodeShouldBlock(way[i], *selected)) return false;
            if (IsEndDoorObjType(At(way[i]).AbovBlockObjType)) return won = true;
            const bool goesOn = rules.UpdateGridDataForMoveStep(*selected, way[i - 1], way[i]);
            Wait(0);
            if (!goesOn || selected->isHitByLaser) return way[i] == end;
        }
        return !way.empty();
    }

    const GridStepDataTypeInfo& At(Cell cell) const { return board.GetNode(cell)->stepTypeInfo; }

private:
    std::vector<Cell> GatesOf(int number) const {
        const auto gate = GSDT_Obj(int(GSDT_Obj::Gate1) + number - 1);
        std::vector<Cell> gates;
        for (int x = 0; x < board.Width(); ++x)
            for (int y = 0; y < board.Height(); ++y)
                if (At({x, y}).AbovBlockObjType == gate || At({x, y}).AbovPassOverObjType == gate)
                    gates.push_back({x, y});
        return gates;
    }
};

}  // namespace grid3d
