#include "engine/sound/OggStream.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <stdexcept>

namespace engine {

struct OggStream::Encoder {
    explicit Encoder(const Kind& kind) {
        vorbis_info_init(&info);
        if (vorbis_encode_init_vbr(&info, kind.channels, kind.rate, kind.quality) != 0) {
            vorbis_info_clear(&info);
            throw std::invalid_argument("Ogg Vorbis cannot hold " + std::to_string(kind.rate) + " samples a second");
        }
        vorbis_comment_init(&comment);
        if (!kind.artist.empty()) vorbis_comment_add_tag(&comment, "ARTIST", kind.artist.c_str());
        vorbis_analysis_init(&state, &info);
        vorbis_block_init(&state, &block);
        ogg_stream_init(&stream, kind.serial);
    }
    ~Encoder() {
        ogg_stream_clear(&stream);
        vorbis_block_clear(&block);
        vorbis_dsp_clear(&state);
        vorbis_comment_clear(&comment);
        vorbis_info_clear(&info);
    }

    vorbis_info info;
    vorbis_comment comment;
    vorbis_dsp_state state;
    vorbis_block block;
    ogg_stream_state stream;
};

OggStream::OggStream(const Kind& kind) : channels_(kind.channels), encoder_(std::make_unique<Encoder>(kind)) {
    ogg_packet packets[3];
    vorbis_analysis_headerout(&encoder_->state, &encoder_->comment, &packets[0], &packets[1], &packets[2]);
    for (ogg_packet& packet : packets) ogg_stream_packetin(&encoder_->stream, &packet);
}

OggStream::~OggStream() = default;

void OggStream::Write(std::span<const float> samples) {
    const auto channels = std::size_t(channels_);
    constexpr std::size_t mostAtOnce = 4096;  // so that the encoder's own buffer stays small
    while (samples.size() >= channels) {
        const std::size_t count = std::min(samples.size() / channels, mostAtOnce);
        float** planes = vorbis_analysis_buffer(&encoder_->state, int(count));
        for (std::size_t i = 0; i < count; ++i)
            for (std::size_t channel = 0; channel < channels; ++channel)
                planes[channel][i] = samples[i * channels + channel];
        vorbis_analysis_wrote(&encoder_->state, int(count));
        Pack();
        samples = samples.subspan(count * channels);
    }
}

void OggStream::End() {
    vorbis_analysis_wrote(&encoder_->state, 0);
    Pack();
}

void OggStream::Pack() {
    auto& [info, comment, state, block, stream] = *encoder_;
    while (vorbis_analysis_blockout(&state, &block) == 1) {
        vorbis_analysis(&block, nullptr);
        vorbis_bitrate_addblock(&block);
        ogg_packet packet;
        while (vorbis_bitrate_flushpacket(&state, &packet)) ogg_stream_packetin(&stream, &packet);
    }
}

std::optional<std::string> OggStream::TakePage(Pages pages) {
    ogg_page page;
    const int found =
        pages == Pages::All ? ogg_stream_flush(&encoder_->stream, &page) : ogg_stream_pageout(&encoder_->stream, &page);
    if (!found) return std::nullopt;
    std::string bytes(reinterpret_cast<const char*>(page.header), std::size_t(page.header_len));
    return bytes.append(reinterpret_cast<const char*>(page.body), std::size_t(page.body_len));
}

}  // namespace engine
