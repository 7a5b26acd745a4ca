#include "conversation_sdk/voice/playback/AudioChunkFormatter.h"

#include <gtest/gtest.h>

namespace kivo {
namespace {

/// 32 kbit/s at 32,000 Hz: 144 bytes.
std::string Frame(char content) { return std::string("\xff\xfb\x18\x00", 4) + std::string(140, content); }

}  // namespace

TEST(AudioChunkFormatter, PutsFramesTogether) {
    const std::string stream = "ID3" + Frame('a') + Frame('b') + Frame('c');
    for (const std::size_t length : {1, 7, 144, 1000}) {
        AudioChunkFormatter formatter;
        std::vector<std::string> frames;
        for (std::size_t at = 0; at < stream.size(); at += length)
            for (std::string& frame : formatter.AddChunk(stream.substr(at, length))) frames.push_back(frame);
        EXPECT_EQ(frames, (std::vector{Frame('a'), Frame('b'), Frame('c')})) << length;
    }
}

TEST(AudioChunkFormatter, GoesOnAfterABrokenHeader) {
    for (const char* broken :
         {"\xff\xfb\xf0\x01", "\xff\xfb\x1c\x01", "\xff\xfb\x02\x01"}) {  // bitrate, sampling, none
        AudioChunkFormatter formatter;
        EXPECT_EQ(formatter.AddChunk(broken + Frame('a')), std::vector{Frame('a')});
        EXPECT_EQ(formatter.AddChunk(Frame('b')), std::vector{Frame('b')});
    }
}

TEST(AudioChunkFormatter, KnowsTheLengthOfAFrame) {
    const struct {
        const char* header;
        std::size_t length;
    } cases[] = {{"\xff\xfb\x90\x64", 417}, {"\xff\xfb\x92\x64", 418}, {"\xff\xfb\xe4\x64", 960}};
    for (const auto& c : cases) EXPECT_EQ(AudioChunkFormatter::GetFrameLength(c.header), c.length);
    EXPECT_THROW(AudioChunkFormatter::GetFrameLength("\xff\xfb"), std::invalid_argument);
}

}  // namespace kivo
