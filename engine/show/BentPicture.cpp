#include "engine/show/BentPicture.h"

#include <array>

#include "engine/core/World.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Pictures.h"

namespace engine {
namespace {

constexpr std::size_t kCells = 24, kPoints = kCells + 1;  // along each side

constexpr auto kTriangles = [] {
    std::array<std::uint16_t, kCells * kCells * 6> indices{};
    std::size_t next = 0;
    for (std::size_t y = 0; y < kCells; ++y)
        for (std::size_t x = 0; x < kCells; ++x) {
            const std::size_t low = y * kPoints + x, high = low + kPoints;
            for (const std::size_t index : {low, low + 1, high + 1, low, high + 1, high})
                indices[next++] = std::uint16_t(index);
        }
    return indices;
}();

}  // namespace

void BentPicture::SetSprite(const std::string& name) {
    sprite_ = GetWorld().System<Pictures>().Get(name);
    if (GetTransform().Size() == Vec2{}) GetTransform().SetSize(sprite_.Size());
    NoteChange();
}

void BentPicture::SetBend(Bend bend) {
    bend_ = std::move(bend);
    NoteChange();
}

void BentPicture::Draw(Painter& painter, const Color& tint) const {
    const Rect bounds = GetTransform().Bounds();
    std::array<MeshCorner, kPoints * kPoints> corners;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const Vec2 point = Vec2{float(i % kPoints), float(i / kPoints)} / float(kCells);
        corners[i] = {bounds.At(bend_ ? bend_(point) : point), point, tint};
    }
    painter.DrawMesh(sprite_, GetTransform().ToWorld(), corners, kTriangles);
}

}  // namespace engine
