#include "backend/speech/TTSConverter.h"

#include "engine/core/World.h"
#include "engine/data/Base64.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/sound/SoundClip.h"

namespace backend {

TTSConverter::TTSConverter(engine::World& world)
    : files_(world.System<engine::Files>()), mp3_(world.System<engine::Folders>().cache / "tts_temp.mp3") {}

std::optional<TTSConverter::Clip> TTSConverter::ConvertRawToClip(std::string_view reply) const {
    const auto json = engine::ParseJson(reply);
    if (!json || !json->is_object()) return {};
    const auto audio = json->find("audioContent");
    if (audio == json->end() || audio->is_null() || *audio == "") return Clip();
    if (!audio->is_string() || !SaveRawToMP3(audio->get_ref<const std::string&>())) return {};
    return LoadClipFromMp3();
}

bool TTSConverter::SaveRawToMP3(std::string_view base64) const {
    const auto bytes = engine::DecodeBase64(base64);
    return bytes && files_.Save(mp3_, *bytes, engine::FileAccess::OwnerOnly);
}

std::optional<TTSConverter::Clip> TTSConverter::LoadClipFromMp3() const {
    const Clip clip = engine::SoundClip::Load(mp3_);
    return clip ? std::optional(clip) : std::nullopt;
}

}  // namespace backend
