#include "conversation_sdk/voice/hearing/Encoder.h"

#include <algorithm>
#include <cstdint>
#include <random>
#include <vector>

#include "conversation_sdk/voice/Pcm.h"
#include "engine/sound/OggStream.h"

namespace kivo {
namespace {

float SampleAt(std::string_view bytes, std::size_t index, Encoder::PcmSample size) {
    if (size == Encoder::PcmSample::EightBit) return float(std::uint8_t(bytes[index])) / 128;
    return PcmSample(bytes, index);
}

}  // namespace

std::string Encoder::ConvertRawPCMFile(int outputSampleRate, int outputChannels, std::string_view pcmSamples,
                                       PcmSample pcmSampleSize, int pcmSampleRate, int pcmChannels) {
    const std::size_t frames = pcmSamples.size() / std::size_t(pcmSampleSize) / std::size_t(pcmChannels);
    auto count = std::size_t(float(frames) / float(pcmSampleRate) * float(outputSampleRate));
    count = std::min(count, frames) / WriteBufferSize * WriteBufferSize;

    std::vector<float> samples;
    samples.reserve(count * std::size_t(outputChannels));
    for (std::size_t i = 0; i < count; ++i)
        for (int channel = 0; channel < outputChannels; ++channel) {
            const std::size_t from = i * std::size_t(pcmChannels) + std::size_t(channel < pcmChannels ? channel : 0);
            samples.push_back(SampleAt(pcmSamples, from, pcmSampleSize));
        }

    engine::OggStream stream({.channels = outputChannels,
                              .rate = outputSampleRate,
                              .quality = 0.5f,
                              .serial = int(std::random_device()() >> 1),
                              .artist = "Kivo"});
    std::string file;
    const auto append = [&] {
        while (const auto page = stream.TakePage(engine::OggStream::Pages::All)) file += *page;
    };
    append();
    stream.Write(samples);
    stream.End();
    append();
    return file;
}

}  // namespace kivo
