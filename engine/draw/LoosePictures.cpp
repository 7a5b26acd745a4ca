#include "engine/draw/LoosePictures.h"

#include <exception>

namespace engine {
namespace {

constexpr int pageSide = 500;

/// Of the whole atlas, from 0 to 1.
float Share(const PackedAtlas::Part& part, const PackedAtlas& atlas) {
    return float(part.width) * float(part.height) / (float(atlas.Width()) * float(atlas.Height()));
}
constexpr float largeShare = 0.4f;

}  // namespace

LoosePictures::LoosePictures(const std::filesystem::path& file) : file_(file) {
    try {
        packed_.emplace(file_.Bytes());
    } catch (const std::exception&) {
        // Whoever loads the whole atlas then says so.
    }
}

std::optional<Sprite> LoosePictures::Get(const std::string& name) {
    Place& place = places_[name];
    if (auto texture = place.texture.lock()) return Sprite(std::move(texture), place.picture);
    if (!packed_) return {};
    const auto entry = packed_->Entries().find(name);
    if (entry == packed_->Entries().end() || Share(entry->second.part, *packed_) > largeShare) return {};
    try {
        const auto& [picture, part, frame] = entry->second;
        const TextureImage image(PackedAtlas::Unpack(entry->second));
        file_.Rest();
        const auto [texture, corner] = FindRoom(image);
        texture->Write(corner.x, corner.y, image);
        place = {texture, picture};
        place.picture.x += corner.x - part.x;
        place.picture.y += corner.y - part.y;
        return Sprite(texture, place.picture);
    } catch (const std::exception&) {
        return {};
    }
}

std::pair<std::shared_ptr<Texture>, ShelfPacker::Place> LoosePictures::FindRoom(const TextureImage& image) {
    const int width = image.StoredWidth(), height = image.StoredHeight();
    if (width > pageSide / 2 || height > pageSide / 2) return {std::make_shared<Texture>(width, height), {0, 0}};
    auto page = page_.lock();
    if (page)
        if (const auto place = room_->Add(width, height)) return {std::move(page), *place};
    page = std::make_shared<Texture>(pageSide, pageSide);
    page_ = page;
    room_.emplace(pageSide);
    return {std::move(page), *room_->Add(width, height)};
}

}  // namespace engine
