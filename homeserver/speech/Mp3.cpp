#include "homeserver/speech/Mp3.h"

#include <lame/lame.h>

#include <algorithm>
#include <stdexcept>

namespace homeserver {

Mp3::Mp3(int rate, int kilobits) : lame_(lame_init(), lame_close) {
    lame_set_in_samplerate(lame_.get(), rate);
    lame_set_out_samplerate(lame_.get(), 44100);
    lame_set_num_channels(lame_.get(), 1);
    lame_set_mode(lame_.get(), MONO);
    lame_set_brate(lame_.get(), kilobits);
    lame_set_bWriteVbrTag(lame_.get(), 0);
    if (lame_init_params(lame_.get()) < 0) throw std::runtime_error("This sound can't become an MP3.");
}

std::string Mp3::Write(std::span<const std::int16_t> samples) {
    std::string bytes(samples.size() * 5 / 2 + 7200, 0);  // as much as the library may ever need
    const int size = lame_encode_buffer(lame_.get(), samples.data(), samples.data(), int(samples.size()),
                                        reinterpret_cast<unsigned char*>(bytes.data()), int(bytes.size()));
    if (size < 0) throw std::runtime_error("This sound can't become an MP3.");
    bytes.resize(std::size_t(size));
    return bytes;
}

std::string Mp3::Finish() {
    std::string bytes(7200, 0);
    const int size = lame_encode_flush(lame_.get(), reinterpret_cast<unsigned char*>(bytes.data()), int(bytes.size()));
    bytes.resize(std::size_t(std::max(size, 0)));
    return bytes;
}

}  // namespace homeserver
