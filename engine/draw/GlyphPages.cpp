#include "engine/draw/GlyphPages.h"

#include "engine/draw/Batch.h"

namespace engine {
namespace {

constexpr unsigned kFramesInUse = 120;  // two seconds after it was last shown, a glyph may be forgotten
constexpr float kWellUsed = 0.3f;

}  // namespace

GlyphPages::GlyphPages(Batch& batch, int pageSize) : batch_(batch), pageSize_(pageSize) {}

GlyphPages::Font& GlyphPages::FontAt(_PangoFont* font, float scale, float outline) {
    Font& found = fonts_.try_emplace(FontKey{font, scale, outline}, font, scale, outline).first->second;
    found.lastFrame = batch_.Frame();
    return found;
}

const GlyphPages::Glyph& GlyphPages::Find(Font& font, std::uint32_t glyph, int shift) {
    const std::uint32_t key = glyph * shifts + std::uint32_t(shift);
    auto found = font.glyphs.find(key);
    if (found == font.glyphs.end()) {
        const Glyph made = Make(font, glyph, shift);
        found = font.glyphs.emplace(key, made).first;
    }
    found->second.lastFrame = batch_.Frame();
    return found->second;
}

GlyphPages::Glyph GlyphPages::Make(const Font& font, std::uint32_t index, int shift) {
    const GlyphImage drawn = font.raster.Draw(index, float(shift) / shifts);
    Glyph glyph;
    glyph.left = float(drawn.left);
    glyph.top = float(drawn.top);
    glyph.width = float(drawn.image.width);
    glyph.height = float(drawn.image.height);
    if (drawn.image.pixels.empty()) return glyph;
    const TextureImage image(drawn.image);
    if (image.StoredWidth() <= pageSize_ && image.StoredHeight() <= pageSize_) Place(glyph, image);
    return glyph;
}

void GlyphPages::Place(Glyph& glyph, const TextureImage& image) {
    for (int page = 0; page < PageCount(); ++page) {
        if (TryPlace(page, glyph, image)) return;
    }
    TryPlace(EmptyPage(), glyph, image);
}

bool GlyphPages::TryPlace(int number, Glyph& glyph, const TextureImage& image) {
    Page& page = pages_[std::size_t(number)];
    const auto place = page.packer.Add(image.StoredWidth(), image.StoredHeight());
    if (!place) return false;
    page.texture.Write(place->x, place->y, image);
    glyph.page = number;
    glyph.x = float(place->x);
    glyph.y = float(place->y);
    return true;
}

int GlyphPages::EmptyPage() {
    for (int page = 0; page < PageCount(); ++page) {
        if (PartInUse(page) > kWellUsed) continue;
        Forget(page);
        return page;
    }
    pages_.emplace_back(pageSize_);
    return PageCount() - 1;
}

float GlyphPages::PartInUse(int page) const {
    float area = 0;
    for (const auto& [key, font] : fonts_) {
        for (const auto& [number, glyph] : font.glyphs) {
            if (glyph.page != page || batch_.Frame() - glyph.lastFrame >= kFramesInUse) continue;
            if (glyph.lastFrame == batch_.Frame()) return 1;  // this frame is still to be drawn from it
            area += glyph.width * glyph.height;
        }
    }
    return area / float(pageSize_ * pageSize_);
}

void GlyphPages::Forget(int page) {
    for (auto& [key, font] : fonts_) {
        std::erase_if(font.glyphs, [page](const auto& glyph) { return glyph.second.page == page; });
    }
    std::erase_if(fonts_, [this](const auto& font) {
        return font.second.glyphs.empty() && font.second.lastFrame != batch_.Frame();
    });
    pages_[std::size_t(page)].packer = ShelfPacker(pageSize_);
}

}  // namespace engine
