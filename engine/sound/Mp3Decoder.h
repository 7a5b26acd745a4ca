#pragma once

#include "engine/sound/SoundDecoder.h"

namespace engine {

class Mp3Decoder final : public SoundDecoder {
public:
    static std::unique_ptr<SoundDecoder> Open(std::span<const std::uint8_t> file);
    ~Mp3Decoder() override;

private:
    struct Stream;

    explicit Mp3Decoder(std::unique_ptr<Stream> stream);
    bool Seek(std::int64_t frame) override;
    std::size_t ReadSome(std::span<SoundFrame> out) override;

    std::unique_ptr<Stream> stream_;
};

}  // namespace engine
