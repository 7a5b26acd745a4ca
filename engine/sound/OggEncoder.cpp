#include "engine/sound/OggEncoder.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

class Encoder final {
public:
    Encoder(int rate, float quality) {
        vorbis_info_init(&info_);
        if (vorbis_encode_init_vbr(&info_, 2, rate, quality) != 0) {
            vorbis_info_clear(&info_);
            throw std::invalid_argument("Ogg Vorbis cannot hold " + std::to_string(rate) + " samples a second");
        }
        vorbis_comment_init(&comment_);
        vorbis_analysis_init(&state_, &info_);
        vorbis_block_init(&state_, &block_);
        ogg_stream_init(&stream_, 1);
    }

    ~Encoder() {
        ogg_stream_clear(&stream_);
        vorbis_block_clear(&block_);
        vorbis_dsp_clear(&state_);
        vorbis_comment_clear(&comment_);
        vorbis_info_clear(&info_);
    }

    std::vector<std::uint8_t> Encode(std::span<const SoundFrame> sound) {
        WriteHeader();
        while (!sound.empty()) {
            const auto piece = sound.first(std::min<std::size_t>(sound.size(), 4096));
            Feed(piece);
            sound = sound.subspan(piece.size());
        }
        vorbis_analysis_wrote(&state_, 0);  // marks the end
        WriteBlocks();
        return std::move(file_);
    }

private:
    void WriteHeader() {
        ogg_packet packets[3];
        vorbis_analysis_headerout(&state_, &comment_, &packets[0], &packets[1], &packets[2]);
        for (ogg_packet& packet : packets) ogg_stream_packetin(&stream_, &packet);
        ogg_page page;
        while (ogg_stream_flush(&stream_, &page)) Append(page);  // the sound has to begin on a page of its own
    }

    void Feed(std::span<const SoundFrame> piece) {
        float** channels = vorbis_analysis_buffer(&state_, int(piece.size()));
        for (std::size_t i = 0; i < piece.size(); ++i) {
            channels[0][i] = piece[i].left;
            channels[1][i] = piece[i].right;
        }
        vorbis_analysis_wrote(&state_, int(piece.size()));
        WriteBlocks();
    }

    void WriteBlocks() {
        while (vorbis_analysis_blockout(&state_, &block_) == 1) {
            vorbis_analysis(&block_, nullptr);
            vorbis_bitrate_addblock(&block_);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state_, &packet)) ogg_stream_packetin(&stream_, &packet);
            ogg_page page;
            while (ogg_stream_pageout(&stream_, &page)) Append(page);
        }
    }

    void Append(const ogg_page& page) {
        file_.insert(file_.end(), page.header, page.header + page.header_len);
        file_.insert(file_.end(), page.body, page.body + page.body_len);
    }

    vorbis_info info_;
    vorbis_comment comment_;
    vorbis_dsp_state state_;
    vorbis_block block_;
    ogg_stream_state stream_;
    std::vector<std::uint8_t> file_;
};

}  // namespace

std::vector<std::uint8_t> EncodeOgg(std::span<const SoundFrame> sound, int rate, float quality) {
    return Encoder(rate, quality).Encode(sound);
}

}  // namespace engine
