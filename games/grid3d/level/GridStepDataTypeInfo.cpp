#include "games/grid3d/level/GridStepDataTypeInfo.h"

namespace grid3d {
namespace {

bool IsPartOf(GSDT_Obj type, GSDT_Obj first, GSDT_Obj last) { return type >= first && type <= last; }

}  // namespace

bool IsMirrorObjType(GSDT_Obj type) { return IsPartOf(type, GSDT_Obj::MirrorNorthToEast, GSDT_Obj::MirrorNorthToWest); }
bool IsEndDoorObjType(GSDT_Obj type) { return IsPartOf(type, GSDT_Obj::EndDoorNorth, GSDT_Obj(49)); }
bool IsMagnetObjType(GSDT_Obj type) { return IsPartOf(type, GSDT_Obj::MagnetNorth, GSDT_Obj::MagnetWest); }
bool IsEngineObjType(GSDT_Obj type) { return IsPartOf(type, GSDT_Obj::EngineNorth, GSDT_Obj::EngineWest); }
bool IsWaterCubeObjType(GSDT_Obj type) { return IsPartOf(type, GSDT_Obj::IceCube, GSDT_Obj::WaterCube); }
bool IsGateObjType(GSDT_Obj type) { return IsPartOf(type, GSDT_Obj::Gate1, GSDT_Obj::Gate3); }
bool IsGateButtonObjType(GSDT_Obj type) { return IsPartOf(type, GSDT_Obj::GateBt1, GSDT_Obj::GateBt3); }
bool IsLaserExitObjType(GSDT_Obj type) { return IsPartOf(type, GSDT_Obj::LaserExitNorth, GSDT_Obj::LaserExitWest); }
bool IsReceiverObjType(GSDT_Obj type) { return IsPartOf(type, GSDT_Obj::Receiver1, GSDT_Obj::Receiver3); }

GSDT_ObjDir DirectionOf(GSDT_Obj type) {
    const auto after = [type](GSDT_Obj north) { return GSDT_ObjDir(int(type) - int(north) + int(GSDT_ObjDir::North)); };
    if (IsMagnetObjType(type)) return after(GSDT_Obj::MagnetNorth);
    if (IsLaserExitObjType(type)) return after(GSDT_Obj::LaserExitNorth);
    switch (type) {
        case GSDT_Obj::EndDoorEast:
            return GSDT_ObjDir::East;
        case GSDT_Obj::EndDoorSouth:
            return GSDT_ObjDir::South;
        case GSDT_Obj::EndDoorWest:
            return GSDT_ObjDir::West;
        default:
            return IsEndDoorObjType(type) ? GSDT_ObjDir::North : GSDT_ObjDir::None;
    }
}

Cell StepTo(GSDT_ObjDir direction) {
    switch (direction) {
        case GSDT_ObjDir::North:
            return {0, 1};
        case GSDT_ObjDir::East:
            return {-1, 0};
        case GSDT_ObjDir::South:
            return {0, -1};
        case GSDT_ObjDir::West:
            return {1, 0};
        default:
            return {};
    }
}

GSDT_ObjDir Invert(GSDT_ObjDir direction) {
    switch (direction) {
        case GSDT_ObjDir::North:
            return GSDT_ObjDir::South;
        case GSDT_ObjDir::East:
            return GSDT_ObjDir::West;
        case GSDT_ObjDir::South:
            return GSDT_ObjDir::North;
        case GSDT_ObjDir::West:
            return GSDT_ObjDir::East;
        default:
            return GSDT_ObjDir::None;
    }
}

GridStepDataTypeInfo GridStepDataTypeInfo::FromStepCode(int code) {
    GridStepDataTypeInfo info{
        .StepType = GSDT_Step(code / 100'000'000),
        .InHolePassObjType = GSDT_Obj(code / 10'000 % 100),
        .AboveBlockObjType = GSDT_Obj(code / 100 % 100),
        .AbovePassOverObjType = GSDT_Obj(code % 100),
    };
    const int second = code / 1'000'000 % 100;
    if (info.StepType == GSDT_Step::FlatWithDirStep)
        info.FlatStepObjDir = GSDT_ObjDir(second);
    else
        info.InHoleBlockObjType = GSDT_Obj(second);
    if (info.StepType == GSDT_Step::Flat && IsGateObjType(info.AboveBlockObjType))
        info.StepType = GSDT_Step::FlatWithDirStep;
    return info;
}

int GridStepDataTypeInfo::GetStepCode() const {
    const int second = StepType == GSDT_Step::FlatWithDirStep ? int(FlatStepObjDir) : int(InHoleBlockObjType);
    return int(StepType) * 100'000'000 + second * 1'000'000 + int(InHolePassObjType) * 10'000 +
           int(AboveBlockObjType) * 100 + int(AbovePassOverObjType);
}

bool GridStepDataTypeInfo::IsWalkable() const {
    const GSDT_Obj type = AboveBlockObjType;
    const bool isCube = IsPartOf(type, GSDT_Obj::Iron, GSDT_Obj::Wood) || type == GSDT_Obj::Metal;
    return !(isCube || type == GSDT_Obj::Stone || type == GSDT_Obj::Robot || IsMirrorObjType(type) ||
             IsMagnetObjType(type) || IsEngineObjType(type) || IsWaterCubeObjType(type) || IsGateObjType(type) ||
             IsLaserExitObjType(type) || IsReceiverObjType(type));
}

bool GridStepDataTypeInfo::HasRobot() const {
    return AboveBlockObjType == GSDT_Obj::Robot || InHoleBlockObjType == GSDT_Obj::Robot;
}

}  // namespace grid3d
