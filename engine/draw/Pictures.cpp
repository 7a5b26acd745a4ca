#include "engine/draw/Pictures.h"

#include <chrono>
#include <fstream>
#include <iterator>
#include <utility>

#include "engine/core/Log.h"

namespace engine {
namespace {

std::vector<std::uint8_t> ReadFile(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

Sprite MakePlaceholder() {
    Image image(32, 32);
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            const bool light = (x / 8 + y / 8) % 2 == 0;
            const std::uint8_t color[] = {255, std::uint8_t(light ? 200 : 120), std::uint8_t(light ? 225 : 170), 255};
            std::copy(std::begin(color), std::end(color), image.At(x, y));
        }
    }
    return std::make_shared<const Texture>(image);
}

}  // namespace

Pictures::Pictures(std::filesystem::path contentFolder, std::launch preloading)
    : folder_(std::move(contentFolder) / "pictures"), preloading_(preloading) {}

Sprite Pictures::Get(std::string_view name) {
    const std::size_t slash = name.find('/');
    const std::string atlasName(name.substr(0, slash));
    Atlas& atlas = atlases_[atlasName];
    auto texture = Load(atlas, atlasName);
    if (!texture) return Placeholder();
    const auto picture = atlas.pictures.find(std::string(name.substr(slash + 1)));
    if (picture == atlas.pictures.end()) {
        if (reported_.emplace(name).second) LogWarning("Missing picture: " + std::string(name));
        return Placeholder();
    }
    return {std::move(texture), picture->second};
}

bool Pictures::Preload(const std::string& name) {
    Atlas& atlas = atlases_[name];
    if (!atlas.texture.expired()) return true;
    if (!atlas.loading.valid()) atlas.loading = std::async(preloading_, Read, folder_ / (name + ".atlas"));
    if (preloading_ == std::launch::deferred) atlas.loading.wait();
    return atlas.loading.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

std::shared_ptr<const Texture> Pictures::Load(Atlas& atlas, const std::string& name) {
    if (auto texture = atlas.texture.lock()) return texture;
    if (!atlas.loading.valid() && reported_.contains(name)) return {};
    auto loaded = atlas.loading.valid() ? atlas.loading.get() : Read(folder_ / (name + ".atlas"));
    if (!loaded) {
        reported_.insert(name);
        return {};
    }
    auto texture = std::make_shared<const Texture>(loaded->page);
    atlas.pictures = std::move(loaded->pictures);
    atlas.texture = texture;
    return texture;
}

std::optional<Pictures::LoadedAtlas> Pictures::Read(const std::filesystem::path& path) {
    auto atlas = AtlasFile::Read(ReadFile(path));
    if (!atlas) {
        LogWarning("Missing or broken atlas: " + path.string());
        return {};
    }
    return LoadedAtlas{std::move(atlas->pictures), TextureImage(std::move(atlas->page))};
}

const Sprite& Pictures::Placeholder() {
    if (!placeholder_) placeholder_ = MakePlaceholder();
    return *placeholder_;
}

}  // namespace engine
