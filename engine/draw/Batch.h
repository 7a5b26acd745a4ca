#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/draw/MaskStack.h"
#include "engine/draw/Texture.h"
#include "engine/math/Geometry.h"

namespace engine {

class Shader;

/// Gathers the coloured, textured shapes of a frame, in pixels from the lower left corner of the screen, and hands them
/// to the graphics driver in few calls: a call ends when a fifth texture is needed or a mask changes.
class Batch final {
public:
    static constexpr int slots = 4;  // each more makes the shader slower to prepare at the start

    struct Corner {
        Vec2 position;
        Vec2 texel;               // in the driver's coordinates
        std::uint32_t color = 0;  // from Pack()
        float slot = 0;           // set by the batch
    };

    Batch();
    ~Batch();
    Batch(const Batch&) = delete;
    Batch& operator=(const Batch&) = delete;

    void Begin(int width, int height);
    /// A convex shape of three to eight corners. What is outside of the clip is cut off here.
    void Add(const Texture& texture, std::span<const Corner> corners);
    void Flush();
    /// Puts a picture on a texture during the frame. The driver may first have to finish drawing from it, so the time
    /// that this takes counts as the driver's.
    void Write(Texture& texture, int x, int y, const TextureImage& image);

    void SetClip(const Rect& clip) { clip_ = clip; }
    const Rect& Clip() const { return clip_; }

    void BeginMask();
    void UseMask(bool inside);
    void EndMask();

    static std::uint32_t Pack(const Color& color);
    const Texture& White() const { return white_; }
    /// Grows by one with each frame.
    unsigned Frame() const { return frame_; }
    int DrawCalls() const { return drawCalls_; }
    double DriverSeconds() const { return driverSeconds_; }

private:
    float SlotOf(const Texture& texture);
    void Append(std::span<const Corner> corners, float slot);
    void Draw();

    Texture white_;
    std::unique_ptr<Shader> shader_, shapeShader_;  // the second, for the shapes of masks, is made when first used
    unsigned layout_ = 0, cornerBuffer_ = 0, indexBuffer_ = 0;

    int width_ = 0, height_ = 0;
    Rect clip_;
    MaskStack masks_;
    std::vector<Corner> corners_;
    std::vector<std::uint32_t> indices_;
    std::array<unsigned, slots> textures_{};
    int texturesUsed_ = 0, lastSlot_ = 0;

    unsigned frame_ = 0;
    int drawCalls_ = 0;
    double driverSeconds_ = 0;
};

}  // namespace engine
