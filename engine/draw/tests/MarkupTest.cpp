#include "engine/draw/Markup.h"

#include <gtest/gtest.h>

#include <sstream>

namespace engine {
namespace {

/// The plain text, then each span: what it does and the text it covers.
std::string Describe(const MarkupText& text) {
    std::ostringstream result;
    result << text.plain;
    for (const MarkupSpan& span : text.spans) {
        result << " | ";
        switch (span.kind) {
            case MarkupSpan::Kind::Bold:
                result << "bold";
                break;
            case MarkupSpan::Kind::Color:
                result << std::lround(span.color.r * 255) << ',' << std::lround(span.color.g * 255) << ','
                       << std::lround(span.color.b * 255) << ',' << std::lround(span.color.a * 255);
                break;
            case MarkupSpan::Kind::Size:
                result << "size " << span.size;
                break;
            case MarkupSpan::Kind::Link:
                result << "link " << span.name;
                break;
            case MarkupSpan::Kind::Picture:
                result << "picture " << span.name;
                break;
        }
        result << ": " << text.plain.substr(span.begin, span.end - span.begin);
    }
    return result.str();
}

TEST(Markup, TagsBecomeSpansAndTheRestStaysText) {
    const std::pair<const char*, const char*> cases[] = {
        {"plain", "plain"},
        {"a <b>bold</b> word", "a bold word | bold: bold"},
        {"<i>same</i>", "same"},
        {"one<br>two", "one\ntwo"},
        {"<color=#ff8000>x</color>", "x | 255,128,0,255: x"},
        {"<color='#FF800080'>x</color>", "x | 255,128,0,128: x"},
        {"<color=\"yellow\">x</color>", "x | 255,255,0,255: x"},
        {"<size=30>a<size=50%>b</size></size>", "ab | size 30: ab | size -0.5: b"},
        {"<link=\"id 1\">here</link>", "here | link id 1: here"},
        {"<sprite=\"coin\"><sprite=coin><sprite name='coin'>",
         "\ufffc\ufffc\ufffc | picture coin: \ufffc | picture coin: \ufffc | picture coin: \ufffc"},
        {"<b>1<color=red>2</b>3</color>", "123 | bold: 12 | 255,0,0,255: 23"},
        // What is not understood is shown as it is.
        {"1 < 2 > 0", "1 < 2 > 0"},
        {"<b>open", "<b>open"},
        {"<b>x<b>y</b>", "<b>xy | bold: y"},
        {"closed</b>", "closed</b>"},
        {"<what>x</what>", "<what>x</what>"},
        {"<color=nocolor>x</color>", "<color=nocolor>x</color>"},
        {"<color=#12345>x</color>", "<color=#12345>x</color>"},
        {"<size=nan>x</size>", "<size=nan>x</size>"},
        {"<b", "<b"},
        {"<<b>x</b>>", "<x> | bold: x"},
        {"<>", "<>"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(Describe(ParseMarkup(text)), expected) << text;
}

}  // namespace
}  // namespace engine
