#include <gtest/gtest.h>

#include "homeserver/talk/tests/SaidTable.h"

namespace homeserver::talk {
namespace {

class TalkTest : public testing::TestWithParam<const char*> {};

TEST_P(TalkTest, FindsTheTopicOfWhatChildrenSay) {
    const Script script = ReadShippedScript(GetParam());
    const std::vector<SaidLine> lines = ReadSaidTable(GetParam());
    ASSERT_GT(lines.size(), 200u);
    for (const SaidLine& line : lines) {
        Talk talk = TalkUntilLast(script, line);
        EXPECT_EQ(talk.Hear({{Spoken(line.sentences.back())}}).topic, line.topic) << line.sentences.back();
    }
}

INSTANTIATE_TEST_SUITE_P(InEachLanguage, TalkTest, testing::Values("US_en", "IL_iw"));

}  // namespace
}  // namespace homeserver::talk
