#pragma once

#include <memory>
#include <vector>

#include "engine/math/Geometry.h"

namespace engine {

class Shader;
class SolidScene;

/// Draws a scene of solids into a picture of its own, only where it has changed, and shows that. Needs a Screen, and
/// must not outlive it. To be used while the driver is lent.
class SolidRenderer final {
public:
    SolidRenderer();
    ~SolidRenderer();
    SolidRenderer(const SolidRenderer&) = delete;
    SolidRenderer& operator=(const SolidRenderer&) = delete;

    /// Draws what belongs in the viewport, after bringing the picture up to date. The picture fills the framebuffer.
    /// `sharpness` is how many of its pixels there are for one of the framebuffer, along each side: less is faster.
    void Show(SolidScene& scene, float sharpness);

private:
    struct Mesh {
        unsigned layout, corners, indices;
        int count;
    };

    void Update(SolidScene& scene);
    void FitBuffers(int width, int height);
    void ForgetBuffers();
    void AddMeshes(const SolidScene& scene);
    void DrawMap(const SolidScene& scene, const Rect& part);
    void DrawPicture(const SolidScene& scene, const Rect& part);
    template <class Drawn>
    void DrawAll(const std::vector<const Drawn*>& solids);
    void SetCamera(const SolidScene& scene);

    std::unique_ptr<Shader> picture_, map_, show_;
    std::vector<Mesh> meshes_;
    unsigned instances_ = 0, mapTexture_ = 0, mapBuffer_ = 0;
    int width_ = 0, height_ = 0;                                    // of the framebuffer
    int drawnWidth_ = 0, drawnHeight_ = 0;                          // the part of the picture that is in use
    unsigned drawnBuffer_ = 0, drawnColors_ = 0, drawnDepths_ = 0;  // with several samples for each pixel
    unsigned shownBuffer_ = 0, shownTexture_ = 0;
};

}  // namespace engine
