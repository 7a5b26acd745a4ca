#include "conversation_sdk/core/transport/BinaryMessageBuilder.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"

namespace kivo {
namespace {

using Builder = BinaryMessageBuilder;

TEST(BinaryMessageBuilderTest, AMessageIsMadeOfChunks) {
    EXPECT_EQ(Builder::BytesToHexString(Builder::BuildMessage({}), true), "01-05-00-00-00-05-00-00-00-00-FF");
    const std::string full = Builder::BuildMessage({{"b", "x"}, {"a", std::nullopt}}, "sound");
    EXPECT_EQ(Builder::BytesToHexString(full, false),
              "0111000000"
              "1100000002620002000000780"
              "00A610000"
              "0205000000736F756E64"
              "FF");

    std::string log;
    const auto former = engine::SetLogTarget([&](engine::LogLevel, const std::string& line) { log += line + "\n"; });
    Builder::LogBinaryContent(full);
    Builder::LogBinaryContent(full.substr(0, 30));
    engine::SetLogTarget(former);
    EXPECT_EQ(log,
              "Chunk type: Data, Length: 17, Content: [BSON data]\n"
              "Chunk type: Audio, Length: 5, Content: [Binary data of length 5]\n"
              "Found completion marker at position 32\n"
              "Chunk type: Data, Length: 17, Content: [BSON data]\n");
}

TEST(BinaryMessageBuilderTest, HexadecimalDigitsComeInPairs) {
    EXPECT_EQ(Builder::HexStringToBytes("4f-67-67-53"), "OggS");
    for (const char* hex : {"4", "4G", "-4"}) EXPECT_THROW(Builder::HexStringToBytes(hex), std::invalid_argument);
}

}  // namespace
}  // namespace kivo
