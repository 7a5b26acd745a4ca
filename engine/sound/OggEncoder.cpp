#include "engine/sound/OggEncoder.h"

#include <algorithm>

#include "engine/sound/OggStream.h"

namespace engine {

std::vector<std::uint8_t> EncodeOgg(std::span<const SoundFrame> sound, int rate, float quality) {
    OggStream stream({.channels = 2, .rate = rate, .quality = quality});
    std::vector<std::uint8_t> file;
    const auto append = [&](OggStream::Pages pages) {
        while (const auto page = stream.TakePage(pages)) file.insert(file.end(), page->begin(), page->end());
    };
    append(OggStream::Pages::All);  // the sound has to begin on a page of its own
    while (!sound.empty()) {
        const auto piece = sound.first(std::min<std::size_t>(sound.size(), 4096));
        stream.Write({&piece.front().left, 2 * piece.size()});
        append(OggStream::Pages::Full);
        sound = sound.subspan(piece.size());
    }
    stream.End();
    append(OggStream::Pages::Full);
    return file;
}

}  // namespace engine
