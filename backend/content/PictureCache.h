#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "backend/requests/OpenCalls.h"
#include "engine/draw/Sprite.h"

namespace engine {
class World;
struct WebResult;
}  // namespace engine

namespace backend {

/// Downloaded pictures that stay on this device.
class PictureCache final {
public:
    using OnEnd = std::function<void(const engine::Sprite&)>;

    explicit PictureCache(engine::World& world) : world_(world) {}

    /// Gives the picture, or an empty one and a line in the log. It is downloaded when it isn't there yet, or when a
    /// new one is wanted.
    void Load(const std::filesystem::path& file, const std::string& address, bool isNewWanted, const OnEnd& onEnd);

private:
    void Download(const std::filesystem::path& file, const std::string& address, const OnEnd& onEnd);

    engine::World& world_;
    OpenCalls calls_;
};

}  // namespace backend
