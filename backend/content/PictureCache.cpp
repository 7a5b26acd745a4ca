#include "backend/content/PictureCache.h"

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/draw/Texture.h"
#include "engine/web/WebClient.h"

namespace backend {

using engine::Sprite, engine::TextureImage, engine::WebRequest, engine::WebResult;

namespace {

/// Runs on another thread.
std::optional<TextureImage> Prepare(std::span<const std::uint8_t> bytes) {
    const auto image = engine::DecodeImage(bytes);
    return image ? std::optional<TextureImage>(*image) : std::nullopt;
}

Sprite ToSprite(WebResult& result) { return Sprite(std::make_shared<engine::Texture>(result.Decoded<TextureImage>())); }

}  // namespace

void PictureCache::Load(const std::filesystem::path& file, const std::string& address, bool isNewWanted,
                        const OnEnd& onEnd) {
    if (isNewWanted || !world_.System<engine::Files>().Exists(file)) return Download(file, address, onEnd);
    WebRequest request = WebRequest::Get("file://" + file.string());
    request.DecodeWith(Prepare);
    calls_.Send(world_.System<engine::WebClient>(), std::move(request), [=, this](WebResult& result) {
        if (!result.Ok()) return Download(file, address, onEnd);
        onEnd(ToSprite(result));
    });
}

void PictureCache::Download(const std::filesystem::path& file, const std::string& address, const OnEnd& onEnd) {
    WebRequest request = WebRequest::Get(address);
    request.saveAs = file;
    request.DecodeWith(Prepare);
    calls_.Send(world_.System<engine::WebClient>(), std::move(request),
                [=](WebResult& result) { onEnd(result.Ok() ? ToSprite(result) : Sprite()); });
}

}  // namespace backend
