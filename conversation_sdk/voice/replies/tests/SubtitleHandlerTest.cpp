#include "conversation_sdk/voice/replies/SubtitleHandler.h"

#include <gtest/gtest.h>

namespace kivo {
namespace {

struct Shown {
    std::string text;
    SubtitleHandler handler{[this](const SubtitleHandler::Caption& caption) { text += caption.text + "|"; }};
};

/// Every character takes 100 ms.
Subtitles Spoken(const std::string& text) {
    Subtitles spoken;
    for (std::size_t i = 0; i < text.size(); ++i) {
        spoken.chars.push_back(text.substr(i, 1));
        spoken.charStartTimesMs.push_back(std::int32_t(i) * 100);
        spoken.charDurationsMs.push_back(100);
    }
    return spoken;
}

}  // namespace

TEST(SubtitleHandler, ShowsEachCaptionWhenTheOneBeforeWasSpoken) {
    Shown shown;
    shown.handler.AddTextSentence({0, "Hi."});
    shown.handler.AddTextSentence({1, "I am here."});
    EXPECT_EQ(shown.text, "Hi.|");
    shown.handler.PlaybackTimeUpdated(9);
    EXPECT_EQ(shown.text, "Hi.|") << "nobody knows yet how long it takes";

    shown.handler.AddSubtitleChunk(Spoken("Hi."));
    shown.handler.AddSubtitleChunk(Spoken("   I am here."));  // of which one space counts
    shown.handler.PlaybackTimeUpdated(.29f);
    EXPECT_EQ(shown.text, "Hi.|");
    shown.handler.PlaybackTimeUpdated(.3f);
    EXPECT_EQ(shown.text, "Hi.|I am here.|");

    shown.handler.PlaybackTimeUpdated(5);
    shown.handler.AddTextSentence({2, "Late"});
    EXPECT_EQ(shown.text, "Hi.|I am here.|Late|");
}

TEST(SubtitleHandler, JoinsTimesThatBeginAnewWithinAPiece) {
    Shown shown;
    shown.handler.AddTextSentence({0, "ab"});
    shown.handler.AddTextSentence({1, "c"});
    shown.handler.AddSubtitleChunk({{"a", "b", "c"}, {50, 0, 70}, {500, 10, 10}});  // b begins with a
    shown.handler.PlaybackTimeUpdated(.05f);
    EXPECT_EQ(shown.text, "ab|");
    shown.handler.PlaybackTimeUpdated(.061f);
    EXPECT_EQ(shown.text, "ab|c|");
}

TEST(SubtitleHandler, SurvivesTimesThatAreMissing) {
    Shown shown;
    shown.handler.AddTextSentence({0, "ab"});
    shown.handler.AddSubtitleChunk({{"a", "b"}, {0}, {}});
    shown.handler.PlaybackTimeUpdated(1);
    EXPECT_EQ(shown.text, "ab|");
}

}  // namespace kivo
