#include "engine/solid/SolidView.h"

#include <algorithm>
#include <utility>

#include "engine/core/World.h"
#include "engine/draw/Driver.h"
#include "engine/draw/Painter.h"
#include "engine/show/Stage.h"
#include "engine/solid/SolidRenderer.h"

namespace engine {
namespace {

constexpr int kRest = 4;               // frames without a change, until it is drawn finely
constexpr Vec2 kRefined{.25f, .125f};  // the largest part for which there is time in a frame

}  // namespace

SolidView::SolidView() = default;
SolidView::~SolidView() = default;

Vec2 SolidView::Screen() const { return GetWorld().System<Stage>().Screen(); }

void SolidView::OnLateUpdate() {
    const Vec2 screen = Screen();
    const OrbitCamera before = scene_.Camera();
    scene_.SetCamera(camera_, screen.x / screen.y);
    if (std::exchange(shownRound_, scene_.Round()) == scene_.Round()) {
        if (++restingFrames_ >= kRest) Refine();
        return;
    }
    restingFrames_ = 0;
    haste_ = !isSlow_ ? Haste::None : before == camera_ ? Haste::ThingsMove : Haste::CameraMoves;
    for (const Rect& change : scene_.Changes()) {
        if (isSlow_) SolidScene::Join(simple_, change);
        NoteParts(change);
    }
}

/// Little by little, so that no frame takes long.
void SolidView::Refine() {
    haste_ = Haste::None;
    if (simple_.empty() || !scene_.Changes().empty()) return;
    const Rect rest = simple_.back();
    const Rect part{rest.x, rest.y, std::min(rest.width, kRefined.x), std::min(rest.height, kRefined.y)};
    scene_.ChangePart(part);
    NoteParts(part);
    // What is left of it: the rest of this row, and the rows above.
    const Rect above{rest.x, part.Top(), rest.width, rest.Top() - part.Top()};
    const Rect beside{part.Right(), rest.y, rest.Right() - part.Right(), part.height};
    simple_.pop_back();
    for (const Rect& left : {above, beside})
        if (left.width > 1e-4f && left.height > 1e-4f) simple_.push_back(left);
}

/// The painter learns which parts to fetch.
void SolidView::NoteParts(const Rect& change) {
    for (int i = 0; i < kColumns * kRows; ++i) {
        const Rect part{float(i % kColumns) / kColumns, float(i / kColumns) / kRows, 1.f / kColumns, 1.f / kRows};
        if (part.Overlaps(change)) ++contents_[std::size_t(i)];
    }
    NoteChange();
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
    painter.Lend({}, {0, 0, screen.x, screen.y}, 0, [this] {
        if (!renderer_) renderer_ = std::make_unique<SolidRenderer>(), isSlow_ = IsSoftwareDriver();
        renderer_->Show(scene_, haste_ == Haste::None         ? SolidRenderer::Quality::Fine
                                : haste_ == Haste::ThingsMove ? SolidRenderer::Quality::Quick
                                                              : SolidRenderer::Quality::Rough);
    });
    const Vec2 size{screen.x / kColumns, screen.y / kRows};
    for (int i = 0; i < kColumns * kRows; ++i)
        painter.NoteContent({}, {float(i % kColumns) * size.x, float(i / kColumns) * size.y, size.x, size.y},
                            contents_[std::size_t(i)]);
}

}  // namespace engine
