#include "conversation_sdk/voice/replies/AsyncTextChunker.h"

#include <gtest/gtest.h>

namespace kivo {

using Texts = std::vector<std::string>;
using SplitBy = CaptionsSettings::SplitByEnum;

TEST(AsyncTextChunker, CutsTextIntoCaptions) {
    const struct {
        SplitBy by;
        int segments;
        Texts pieces, captions, rest;
    } cases[] = {
        {SplitBy::SENTENCE, 1, {"Dr. Smith is here."}, {"Dr. Smith is here."}, {}},
        {SplitBy::SENTENCE, 1, {"I am 5years old."}, {"I am 5 years old."}, {}},
        {SplitBy::SENTENCE, 1, {"Wait... more."}, {"Wait... more."}, {}},
        {SplitBy::SENTENCE, 1, {"Wait... ", "more."}, {"Wait... more."}, {}},
        {SplitBy::SENTENCE, 1, {"He said “Stop. Now.” Then left."}, {"He said “Stop. Now.” Then left."}, {}},
        {SplitBy::SENTENCE, 1, {"Really?! Yes"}, {"Really?!"}, {"Yes"}},
        {SplitBy::SENTENCE, 1, {"A: B; C"}, {"A:", "B;"}, {"C"}},
        {SplitBy::SENTENCE, 1, {"One.", "\nTwo."}, {"One.", "", "Two."}, {}},
        {SplitBy::SENTENCE, 2, {"One. Two. Three."}, {"One. Two."}, {"Three."}},
        {SplitBy::SENTENCE, 2, {"One. T", "wo. Three. F", "our."}, {"One. Two.", "Three. Four."}, {}},
        {SplitBy::SENTENCE, 1, {"שלום! מה שלומך? ", "טוב"}, {"שלום!", "מה שלומך?"}, {"טוב"}},
        {SplitBy::SENTENCE, 1, {" ", "\n"}, {}, {}},
        {SplitBy::WORD, 3, {"Hi there, friend. Bye"}, {"Hi there, friend"}, {". Bye"}},
        {SplitBy::WORD, 3, {"Oh no! Stop"}, {"Oh no!"}, {"Stop"}},
        {SplitBy::SYMBOL, 5, {"Hello friend, bye"}, {"Hello", "friend"}, {", bye"}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.pieces.front());
        AsyncTextChunker chunker({.SplitBy = c.by, .NumSegments = c.segments});
        Texts captions;
        for (const std::string& piece : c.pieces)
            for (const std::string& caption : chunker.OnDataLineReceived(piece)) captions.push_back(caption);
        EXPECT_EQ(captions, c.captions);
        EXPECT_EQ(chunker.FlushRemainingChunks(), c.rest);
    }
}

TEST(AsyncTextChunker, NeedsPartsForACaption) {
    EXPECT_THROW(AsyncTextChunker({.NumSegments = 0}), std::invalid_argument);
}

}  // namespace kivo
