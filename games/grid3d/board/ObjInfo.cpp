#include "games/grid3d/board/ObjInfo.h"

#include <algorithm>

#include "games/grid3d/board/Looks.h"

namespace grid3d {

ObjType ConvertObjType(GSDT_Obj type) {
    if (IsMirrorObjType(type)) return ObjType::Mirror;
    if (IsEndDoorObjType(type)) return ObjType::EndDoor;
    if (IsMagnetObjType(type)) return ObjType::Magnet;
    if (IsWaterCubeObjType(type)) return ObjType::Ice;
    if (IsGateObjType(type)) return ObjType::Gate;
    if (IsGateButtonObjType(type)) return ObjType::DoorButton;
    if (IsLaserExitObjType(type)) return ObjType::LaserExit;
    if (IsReceiverObjType(type)) return ObjType::LaserReceiver;
    switch (type) {
        case GSDT_Obj::Stone:
            return ObjType::Rock;
        case GSDT_Obj::Metal:
            return ObjType::Metal;
        case GSDT_Obj::Iron:
            return ObjType::Iron;
        case GSDT_Obj::Aluminum:
            return ObjType::Aluminum;
        case GSDT_Obj::Gold:
            return ObjType::Gold;
        case GSDT_Obj::Wood:
            return ObjType::Wood;
        case GSDT_Obj::Robot:
            return ObjType::Player;
        default:
            return ObjType::Undefined;
    }
}

ObjInfo::ObjInfo(GSDT_Obj type)
    : objType(ConvertObjType(type)),
      gridObject(IsWaterCubeObjType(type) ? GSDT_Obj::IceCube : type),
      look(LookOf(type)) {
    mover.CanMove = objType != ObjType::Iron;
}

bool ObjInfo::IsMovableNonPlayerObject() const {
    switch (objType) {
        case ObjType::Wood:
        case ObjType::Iron:
        case ObjType::Mirror:
        case ObjType::Metal:
        case ObjType::Gold:
        case ObjType::Aluminum:
        case ObjType::Ice:
            return true;
        default:
            return false;
    }
}

void ObjInfo::RegisterMagnet(const ObjInfo& magnet) {
    if (!std::ranges::count(pullingMagnets_, &magnet)) pullingMagnets_.push_back(&magnet);
}

void ObjInfo::UnregisterMagnet(const ObjInfo& magnet) { std::erase(pullingMagnets_, &magnet); }

}  // namespace grid3d
