#include "games/grid3d/prototype/RaySensor.h"

#include "engine/solid/OrbitCamera.h"

namespace grid3d {
using engine::Ray;
using engine::Vec3;
namespace {

constexpr float kSize = 7.1f;  // of a cube

/// The nearest thing that blocks the ray.
ObjInfo* FindNearest(Board& board, const Ray& ray, float length, const ObjInfo& self) {
    ObjInfo* found = nullptr;
    for (ObjInfo& object : board.Objects()) {
        const BoardNode* node = board.GetNode(object);
        if (&object == &self || !node || node->abovePassGO == &object) continue;
        const Vec3 place = object.mover.position;
        const float away = engine::DistanceToBox(ray, place - Vec3{kSize / 2, kSize / 2, 0},
                                                 place + Vec3{kSize / 2, kSize / 2, kSize});
        if (away < 0 || away > length) continue;
        length = away;
        found = &object;
    }
    return found;
}

}  // namespace

std::vector<ObjInfo*> RaySensor::Scan(Board& board, const ObjInfo& from) const {
    const Vec3 middle = from.mover.position + Vec3{0, 0, kSize / 2};
    const float length = float(range) * kCellSize;
    std::vector<ObjInfo*> seen;
    for (const Vec3 way : {Vec3{0, 1, 0}, Vec3{0, -1, 0}, Vec3{1, 0, 0}, Vec3{-1, 0, 0}}) {
        ObjInfo* object = FindNearest(board, {middle, way}, length, from);
        if (!object && checkDownAround)
            object = FindNearest(board, {middle + way * kCellSize, {0, 0, -1}}, length, from);
        if (object) seen.push_back(object);
    }
    return seen;
}

}  // namespace grid3d
