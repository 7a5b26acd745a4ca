#pragma once

#include <filesystem>
#include <memory>
#include <span>

#include "engine/draw/Image.h"
#include "engine/sound/SoundFrame.h"

namespace tools {

/// Packs pictures and their sound into an MP4 file. All pictures have the same size.
class FilmWriter final {
public:
    FilmWriter(const std::filesystem::path& file, int width, int height, int picturesPerSecond);
    ~FilmWriter();

    void Add(const engine::Image& picture);
    /// At 48000 frames a second.
    void Add(std::span<const engine::SoundFrame> sound);
    void Finish();

private:
    struct Track;
    struct Parts;
    void Encode(Track& track, bool isLast);

    std::unique_ptr<Parts> parts_;
};

}  // namespace tools
