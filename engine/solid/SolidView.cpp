#include "engine/solid/SolidView.h"

#include <utility>

#include "engine/core/World.h"
#include "engine/draw/Driver.h"
#include "engine/draw/Painter.h"
#include "engine/show/Stage.h"
#include "engine/solid/SolidRenderer.h"

namespace engine {
namespace {

constexpr float kRoughSharpness = .5f;  // while the camera moves and no graphics card helps
constexpr int kSteady = 3;              // frames until it is sharp again

}  // namespace

SolidView::SolidView() = default;
SolidView::~SolidView() = default;

Vec2 SolidView::Screen() const { return GetWorld().System<Stage>().Screen(); }

void SolidView::SetPieces(const std::vector<PlacedPiece>& pieces) {
    scene_.SetPieces(pieces);
    NoteParts();
}

void SolidView::SetLight(const SolidLight& light) {
    scene_.SetLight(light);
    NoteParts();
}

void SolidView::SetCamera(const OrbitCamera& camera) {
    if (camera_ == camera) return;
    camera_ = camera;
    steadyFrames_ = 0;
}

void SolidView::OnUpdate() {
    const Vec2 screen = Screen();
    scene_.SetCamera(camera_, screen.x / screen.y);
    const bool isRough = steadyFrames_++ < kSteady && isSlow_;
    if (std::exchange(isRough_, isRough) != isRough) scene_.ChangePicture();
    NoteParts();
}

/// The painter learns which parts to fetch.
void SolidView::NoteParts() {
    for (const Rect& change : scene_.Changes())
        for (int i = 0; i < kColumns * kRows; ++i) {
            const Rect part{float(i % kColumns) / kColumns, float(i / kColumns) / kRows, 1.f / kColumns, 1.f / kRows};
            if (part.Overlaps(change)) ++contents_[std::size_t(i)];
        }
    if (!scene_.Changes().empty()) NoteChange();
}

Ray SolidView::RayThrough(Vec2 point) const {
    const Vec2 screen = Screen();
    return camera_.RayThrough({point.x / screen.x, point.y / screen.y}, screen.x / screen.y);
}

Vec2 SolidView::ToScreen(Vec3 point) const {
    const Vec2 screen = Screen();
    const Vec3 seen = camera_.ToPicture(point, screen.x / screen.y);
    return {seen.x * screen.x, seen.y * screen.y};
}

void SolidView::Draw(Painter& painter, const Color&) const {
    painter.SetBase({});
    const Vec2 screen = Screen();
    const Vec2 size{screen.x / kColumns, screen.y / kRows};
    for (int i = 0; i < kColumns * kRows; ++i) {
        const Rect part{float(i % kColumns) * size.x, float(i / kColumns) * size.y, size.x, size.y};
        painter.Lend({}, part, contents_[std::size_t(i)], [this] {
            if (!renderer_) renderer_ = std::make_unique<SolidRenderer>(), isSlow_ = IsSoftwareDriver();
            renderer_->Show(scene_, isRough_ ? kRoughSharpness : 1);
        });
    }
}

}  // namespace engine
