#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/show/Graphic.h"
#include "engine/solid/OrbitCamera.h"
#include "engine/solid/PieceTable.h"
#include "engine/solid/SolidScene.h"

namespace engine {

class SolidRenderer;

/// Shows pieces made of solids, lit by one lamp, on the whole screen whatever its own rectangle is. Only what changes
/// is drawn anew.
class SolidView final : public Graphic {
public:
    SolidView();
    ~SolidView() override;

    /// To be filled before the first piece is shown.
    PieceTable table;

    void SetPieces(const std::vector<PlacedPiece>& pieces);
    void SetCamera(const OrbitCamera& camera);
    void SetLight(const SolidLight& light);
    const OrbitCamera& Camera() const { return camera_; }

    /// What lies below a point of the screen, as touches have it.
    Ray RayThrough(Vec2 screenPoint) const;
    /// Where on the screen a point of the scene is seen.
    Vec2 ToScreen(Vec3 point) const;

    void Draw(Painter& painter, const Color& tint) const override;

private:
    // The picture is lent out in parts, so that the screen is painted anew only where it has changed.
    static constexpr int kColumns = 12, kRows = 8;

    void OnUpdate() override;
    void NoteParts();
    Vec2 Screen() const;

    OrbitCamera camera_;
    mutable SolidScene scene_{table};
    mutable std::unique_ptr<SolidRenderer> renderer_;
    std::array<std::uint64_t, kColumns * kRows> contents_{};
    mutable bool isSlow_ = false;  // no graphics card helps
    int steadyFrames_ = 0;         // since the camera moved
    bool isRough_ = false;
};

}  // namespace engine
