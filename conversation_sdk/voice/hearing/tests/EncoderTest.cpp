#include "conversation_sdk/voice/hearing/Encoder.h"

#include <gtest/gtest.h>

#include <cmath>

#include "conversation_sdk/voice/hearing/StreamingEncoder.h"
#include "conversation_sdk/voice/hearing/tests/OggSound.h"

namespace kivo {
namespace {

std::vector<float> Tone(std::size_t count) {
    std::vector<float> tone(count);
    for (std::size_t i = 0; i < count; ++i) tone[i] = .5f * std::sin(float(i) / 6);
    return tone;
}

std::string Joined(const StreamingEncoder::Pages& pages) {
    std::string all;
    for (const std::string& page : pages) all += page;
    return all;
}

}  // namespace

TEST(StreamingEncoder, GivesPagesWhileSoundStillComes) {
    StreamingEncoder encoder(16000, 1, 7);
    std::string stream = Joined(encoder.ProcessChunk(Tone(4000)));
    EXPECT_NE(stream.find("ARTIST=TTS"), std::string::npos) << "the header comes with the first chunk";
    EXPECT_FALSE(encoder.ProcessChunk({}).size());
    const auto pages = encoder.ProcessChunk(Tone(4000));
    ASSERT_FALSE(pages.empty());
    for (const std::string& page : pages) EXPECT_EQ(page.substr(0, 4), "OggS");
    stream += Joined(pages) + Joined(encoder.FlushPages());
    EXPECT_GT(DecodeOgg(stream).size(), 6500u);

    constexpr std::size_t flags = 5;
    constexpr char endOfStream = 4;
    for (std::size_t at = 0; (at = stream.find("OggS", at)) != std::string::npos; ++at)
        EXPECT_FALSE(stream[at + flags] & endOfStream);
}

TEST(StreamingEncoder, CutsOffLengthsThatFallShort) {
    const auto packed = [](std::size_t samples) {
        StreamingEncoder encoder(16000, 1, 7);
        StreamingEncoder::Pages pages;
        for (int i = 0; i < 1024; ++i)
            std::ranges::move(encoder.ProcessChunk(Tone(samples)), std::back_inserter(pages));
        std::ranges::move(encoder.FlushPages(), std::back_inserter(pages));
        return DecodeOgg(Joined(pages)).size();
    };
    EXPECT_EQ(packed(251), packed(250));
    EXPECT_GT(packed(252), packed(251));
}

TEST(Encoder, PacksAWholeRecording) {
    std::string pcm;
    for (const float sample : Tone(16300)) {
        const auto value = std::int16_t(sample * 32767);
        pcm += {char(value & 0xff), char(value >> 8)};
    }
    const auto convert = [](std::string_view bytes) {
        return DecodeOgg(Encoder::ConvertRawPCMFile(16000, 1, bytes, Encoder::PcmSample::SixteenBit, 16000, 1));
    };
    const std::vector<float> sound = convert(pcm);
    ASSERT_EQ(sound.size(), 15872u);  // 31 times 512
    EXPECT_NEAR(sound[8000], Tone(16300)[8000], .05f);
    EXPECT_TRUE(convert(std::string_view(pcm).substr(0, 1000)).empty());
}

}  // namespace kivo
