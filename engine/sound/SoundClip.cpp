#include "engine/sound/SoundClip.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/MappedFile.h"
#include "engine/sound/SoundDecoder.h"

namespace engine {
namespace {

constexpr std::int64_t longestDecodedWhole = 4 * SoundClip::pieceFrames;  // takes some 6 ms

}  // namespace

std::shared_ptr<const SoundClip> SoundClip::Load(const std::filesystem::path& file) {
    const auto mapped = std::make_shared<MappedFile>(file);
    if (mapped->Bytes().empty() && !Files().Exists(file)) {
        LogError("Sound " + file.string() + " is missing");
        return nullptr;
    }
    auto clip = Decode(mapped->Bytes(), mapped, file.string());
    mapped->Rest();
    return clip;
}

std::shared_ptr<const SoundClip> SoundClip::Decode(std::vector<std::uint8_t> file, const std::string& name) {
    const auto owned = std::make_shared<const std::vector<std::uint8_t>>(std::move(file));
    return Decode(*owned, owned, name);
}

std::shared_ptr<const SoundClip> SoundClip::Decode(std::span<const std::uint8_t> file,
                                                   std::shared_ptr<const void> owner, const std::string& name) {
    const auto decoder = SoundDecoder::Open(file);
    const bool streamed = decoder && decoder->Frames() > longestDecodedWhole;
    std::vector<SoundFrame> frames(decoder ? std::size_t(streamed ? pieceFrames : decoder->Frames()) : 0);
    if (!decoder || !decoder->Read(0, frames)) {
        LogError("Sound " + name + " is cut, broken or neither Ogg Vorbis nor MP3");
        return nullptr;
    }
    auto clip = std::make_shared<SoundClip>(decoder->Rate(), std::move(frames));
    if (streamed) {
        clip->frames_ = decoder->Frames();
        clip->packed_ = file;
        clip->packedOwner_ = std::move(owner);
    }
    return clip;
}

SoundClip::SoundClip(int rate, std::vector<SoundFrame> frames)
    : rate_(rate), frames_(std::int64_t(frames.size())), decoded_(std::move(frames)) {}

}  // namespace engine
