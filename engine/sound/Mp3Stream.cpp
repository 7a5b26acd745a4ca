#include "engine/sound/Mp3Stream.h"

#include <mpg123.h>

#include <array>

namespace engine {

struct Mp3Stream::Decoder {
    Decoder() {
        mpg123_param(mpg123, MPG123_ADD_FLAGS, MPG123_QUIET | MPG123_FORCE_FLOAT | MPG123_FORCE_STEREO, 0);
        mpg123_open_feed(mpg123);
    }
    ~Decoder() { mpg123_delete(mpg123); }

    mpg123_handle* mpg123 = mpg123_new(nullptr, nullptr);
};

Mp3Stream::Mp3Stream() : decoder_(std::make_unique<Decoder>()) {}

Mp3Stream::~Mp3Stream() = default;

std::vector<SoundFrame> Mp3Stream::Decode(std::string_view bytes) {
    std::vector<SoundFrame> sound;
    mpg123_feed(decoder_->mpg123, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    std::array<SoundFrame, 1152> piece;
    for (;;) {
        size_t decoded = 0;
        const int result = mpg123_read(decoder_->mpg123, piece.data(), sizeof piece, &decoded);
        sound.insert(sound.end(), piece.begin(), piece.begin() + std::ptrdiff_t(decoded / sizeof(SoundFrame)));
        if (result == MPG123_NEW_FORMAT) {
            long rate = 0;
            mpg123_getformat(decoder_->mpg123, &rate, nullptr, nullptr);
            rate_ = int(rate);
        } else if (result != MPG123_OK) {
            return sound;
        }
    }
}

}  // namespace engine
