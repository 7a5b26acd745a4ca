#pragma once

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <stdexcept>
#include <string>
#include <vector>

#include "engine/sound/MemoryFile.h"

namespace kivo {

/// All of one Ogg Vorbis stream of one channel. Throws std::runtime_error for one that is cut or broken.
inline std::vector<float> DecodeOgg(const std::string& bytes) {
    engine::MemoryFile file({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
    const ov_callbacks callbacks = {.read_func = [](void* to, size_t size, size_t count, void* source) {
        return static_cast<engine::MemoryFile*>(source)->Read(to, size * count) / size;
    }};
    OggVorbis_File vorbis;
    if (ov_open_callbacks(&file, &vorbis, nullptr, 0, callbacks) != 0) throw std::runtime_error("no Ogg Vorbis");
    std::vector<float> sound;
    for (;;) {
        float** channels = nullptr;
        int stream = 0;
        const long count = ov_read_float(&vorbis, &channels, 4096, &stream);
        if (count == 0) break;
        if (count < 0 || stream != 0 || ov_info(&vorbis, -1)->rate != 16000 || ov_info(&vorbis, -1)->channels != 1) {
            ov_clear(&vorbis);
            throw std::runtime_error("not one whole stream");
        }
        sound.insert(sound.end(), channels[0], channels[0] + count);
    }
    ov_clear(&vorbis);
    return sound;
}

}  // namespace kivo
