#include "engine/sound/SoundDecoder.h"

#include "engine/sound/Mp3Decoder.h"
#include "engine/sound/OggDecoder.h"

namespace engine {

std::unique_ptr<SoundDecoder> SoundDecoder::Open(std::span<const std::uint8_t> file) {
    if (OggDecoder::Knows(file)) return OggDecoder::Open(file);
    return Mp3Decoder::Open(file);
}

bool SoundDecoder::Read(std::int64_t first, std::span<SoundFrame> out) {
    if (first != next_ && !Seek(first)) return false;
    next_ = first;
    while (!out.empty()) {
        const std::size_t count = ReadSome(out);
        if (count == 0) return false;
        next_ += std::int64_t(count);
        out = out.subspan(count);
    }
    return true;
}

}  // namespace engine
