#pragma once

#include "games/grid3d/level/Cell.h"
#include "games/grid3d/level/GridStepDataTypeInfo.h"

namespace grid3d {

/// The way to the next cell in this direction. What faces nowhere counts as facing north.
constexpr Cell ObjDirToDirection(GSDT_ObjDir direction) {
    switch (direction) {
        case GSDT_ObjDir::East:
            return {-1, 0};
        case GSDT_ObjDir::South:
            return {0, -1};
        case GSDT_ObjDir::West:
            return {1, 0};
        default:
            return {0, 1};
    }
}

constexpr GSDT_ObjDir Invert(GSDT_ObjDir direction) {
    switch (direction) {
        case GSDT_ObjDir::East:
            return GSDT_ObjDir::West;
        case GSDT_ObjDir::South:
            return GSDT_ObjDir::North;
        case GSDT_ObjDir::West:
            return GSDT_ObjDir::East;
        default:
            return GSDT_ObjDir::South;
    }
}

}  // namespace grid3d
