#include "conversation_sdk/voice/playback/AudioUtils.h"

#include "conversation_sdk/voice/hearing/Encoder.h"
#include "engine/sound/Mp3Stream.h"
#include "engine/sound/SoundClip.h"

namespace kivo {

std::vector<float> AudioUtils::ConvertMP3ToPCM(std::string_view mp3Data) {
    std::vector<float> samples;
    for (const engine::SoundFrame frame : engine::Mp3Stream().Decode(mp3Data))
        samples.insert(samples.end(), {frame.left, frame.right});
    return samples;
}

std::shared_ptr<const engine::SoundClip> AudioUtils::GetAudioClip(std::string_view audioData) {
    return engine::SoundClip::Decode({audioData.begin(), audioData.end()}, "clip");
}

std::string AudioUtils::ConvertRawPCMToOgg(std::string_view audioData, int pcmChannels, int outputChannels,
                                           int sampleRate) {
    return Encoder::ConvertRawPCMFile(sampleRate, outputChannels, audioData, Encoder::PcmSample::SixteenBit, sampleRate,
                                      pcmChannels);
}

}  // namespace kivo
