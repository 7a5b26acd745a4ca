#include "engine/draw/LaunchPicture.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>

#include "engine/core/Log.h"
#include "engine/data/MappedFile.h"
#include "engine/draw/PackedAtlas.h"

namespace engine {
namespace {

constexpr Uint32 kFormat = SDL_PIXELFORMAT_RGBA32;

Image Read(const std::filesystem::path& path) try {
    const MappedFile file(path);
    return PackedAtlas::Unpack(PackedAtlas(file.Bytes()).Entries().begin()->second);
} catch (const std::exception&) {
    LogWarning("Missing or broken launch picture: " + path.string());
    return {};
}

/// But for the parts of pixels that a window lacks.
bool HasShapeOf(const SDL_Surface& surface, const Image& image) {
    return !image.pixels.empty() &&
           std::abs(surface.h * image.width - surface.w * image.height) <= std::max(image.width, image.height);
}

}  // namespace

LaunchPicture::LaunchPicture(const std::filesystem::path& file) : image_(std::async(std::launch::async, Read, file)) {}

void LaunchPicture::ShowIn(SDL_Window* window) {
    Image image = image_.get();
    SDL_Surface* shown = SDL_GetWindowSurface(window);
    if (!shown || !HasShapeOf(*shown, image)) return;
    SDL_Surface* whole = SDL_CreateRGBSurfaceWithFormatFrom(image.pixels.data(), image.width, image.height, 32,
                                                            image.width * 4, kFormat);
    SDL_Surface* fitted = SDL_CreateRGBSurfaceWithFormat(0, shown->w, shown->h, 32, kFormat);
    if (SDL_SoftStretchLinear(whole, nullptr, fitted, nullptr) == 0 &&
        SDL_ConvertPixels(shown->w, shown->h, kFormat, fitted->pixels, fitted->pitch, shown->format->format,
                          shown->pixels, shown->pitch) == 0)
        SDL_UpdateWindowSurface(window);
    SDL_FreeSurface(fitted);
    SDL_FreeSurface(whole);
}

}  // namespace engine
