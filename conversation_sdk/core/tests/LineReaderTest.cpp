#include "conversation_sdk/core/transport/LineReader.h"

#include <gtest/gtest.h>

namespace kivo {
namespace {

using Texts = std::vector<std::string>;

Texts ReadAll(LineReader reader, const Texts& pieces) {
    Texts lines;
    for (const std::string& piece : pieces) {
        reader.Add(piece);
        while (auto line = reader.Next()) lines.push_back(*line);
    }
    if (auto rest = reader.Rest()) lines.push_back(*rest);
    return lines;
}

TEST(LineReaderTest, LinesEndInThreeWaysAndEmptyOnesCount) {
    const struct {
        Texts pieces, lines;
    } cases[] = {
        {{"one\n\ntwo"}, {"one", "", "two"}},
        {{"one\r\ntwo\rthree\n"}, {"one", "two", "three"}},
        {{"o", "ne", "\n", "two\n"}, {"one", "two"}},
        {{"one\r", "\ntwo"}, {"one", "two"}},
        {{"one\r", "\r\n", "\n"}, {"one", "", ""}},
        {{"one\r"}, {"one"}},
        {{}, {}},
    };
    for (const auto& each : cases) EXPECT_EQ(ReadAll(LineReader(), each.pieces), each.lines) << each.pieces.size();
}

TEST(LineReaderTest, ALineIsThereWithItsEnd) {
    LineReader reader;
    reader.Add("one\r");
    EXPECT_EQ(reader.Next(), "one") << "though a \\n may follow";
}

}  // namespace
}  // namespace kivo
