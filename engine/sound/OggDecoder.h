#pragma once

#include "engine/sound/SoundDecoder.h"

namespace engine {

class OggDecoder final : public SoundDecoder {
public:
    static bool Knows(std::span<const std::uint8_t> file);
    static std::unique_ptr<SoundDecoder> Open(std::span<const std::uint8_t> file);
    ~OggDecoder() override;

private:
    struct Stream;

    explicit OggDecoder(std::unique_ptr<Stream> stream);
    bool Seek(std::int64_t frame) override;
    std::size_t ReadSome(std::span<SoundFrame> out) override;

    std::unique_ptr<Stream> stream_;
};

}  // namespace engine
