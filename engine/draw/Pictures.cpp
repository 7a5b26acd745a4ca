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
    if (atlas.keepers == 0) atlas.kept.reset();  // from now on its sprites keep it
    const auto picture = atlas.pictures.find(std::string(name.substr(slash + 1)));
    if (picture == atlas.pictures.end()) {
        if (reported_.emplace(name).second) LogWarning("Missing picture: " + std::string(name));
        return Placeholder();
    }
    return {std::move(texture), picture->second};
}

bool Pictures::Preload(const std::string& name) {
    Atlas& atlas = atlases_[name];
    atlas.kept = atlas.texture.lock();
    if (atlas.kept || atlas.isMissing) return true;
    if (!atlas.loading.valid()) atlas.loading = std::async(preloading_, Read, folder_ / (name + ".atlas"));
    if (preloading_ == std::launch::deferred) atlas.loading.wait();
    if (atlas.loading.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    atlas.kept = Load(atlas, name);
    return true;
}

void Pictures::Keep(const std::string& name) {
    Atlas& atlas = atlases_[name];
    ++atlas.keepers;
    atlas.kept = atlas.texture.lock();
}

void Pictures::Release(const std::string& name) {
    Atlas& atlas = atlases_[name];
    if (atlas.keepers > 0) --atlas.keepers;
    if (atlas.keepers == 0) atlas.kept.reset();
}

std::shared_ptr<const Texture> Pictures::Load(Atlas& atlas, const std::string& name) {
    if (auto texture = atlas.texture.lock()) return texture;
    if (atlas.isMissing) return {};
    auto loaded = atlas.loading.valid() ? atlas.loading.get() : Read(folder_ / (name + ".atlas"));
    atlas.isMissing = !loaded;
    if (!loaded) return {};
    auto texture = std::make_shared<const Texture>(loaded->page);
    atlas.pictures = std::move(loaded->pictures);
    atlas.texture = texture;
    if (atlas.keepers > 0) atlas.kept = texture;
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
