#include "foundation/storage/TextRecord.h"

#include <gtest/gtest.h>

namespace foundation {
namespace {

using namespace std::string_literals;

constexpr TextRecord kNote{"Notes.Note", "text"};

const std::string kHeader = "\0\1\0\0\0\xFF\xFF\xFF\xFF\1\0\0\0\0\0\0\0"s;
const std::string kLibrary = "\x0C\2\0\0\0\x40Quillmont, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null"s;
const std::string kRecord = "\5\1\0\0\0\x0ANotes.Note\1\0\0\0\4text\1\2\0\0\0"s;
const std::string kAbc = "\6\3\0\0\0\3abc"s;
const std::string kEnd = "\x0B";

TEST(TextRecord, WritesTheBytesOfTheFormat) {
    EXPECT_EQ(kNote.Write("abc"), kHeader + kLibrary + kRecord + kAbc + kEnd);
}

TEST(TextRecord, ReadsWhatItWrote) {
    for (const std::size_t length : {0, 1, 127, 128, 16'383, 16'384, 3'000'000}) {
        const std::string text(length, 'x');
        EXPECT_TRUE(kNote.Read(kNote.Write(text)) == text) << length;
    }
}

TEST(TextRecord, ReadsEveryFileWhoseRootIsTheRecord) {
    const std::string reference = "\x09\3\0\0\0"s, null = "\x0A";
    const std::string untyped = "\3\1\0\0\0\x0ANotes.Note\1\0\0\0\4text\2\0\0\0"s;
    const struct {
        std::string what, bytes, text;
    } files[] = {
        {"another library", kHeader + "\x0C\2\0\0\0\1x"s + kRecord + kAbc + kEnd, "abc"},
        {"a library before the text", kHeader + kLibrary + kRecord + "\x0C\7\0\0\0\1x"s + kAbc + kEnd, "abc"},
        {"the text later", kHeader + kLibrary + kRecord + reference + kAbc + kEnd, "abc"},
        {"the text earlier", kHeader + kLibrary + kAbc + kRecord + reference + kEnd, "abc"},
        {"no types", kHeader + kLibrary + untyped + kAbc + kEnd, "abc"},
        {"no text", kHeader + kLibrary + kRecord + null + kEnd, ""},
        {"something behind its end", kHeader + kLibrary + kRecord + kAbc + kEnd + "NONE", "abc"},
    };
    for (const auto& [what, bytes, text] : files) EXPECT_EQ(kNote.Read(bytes), text) << what;
}

TEST(TextRecord, RefusesEverythingElse) {
    const std::string whole = kNote.Write("abc");
    for (std::size_t length = 0; length < whole.size(); ++length)
        EXPECT_FALSE(kNote.Read(whole.substr(0, length))) << length;

    const std::string otherRoot = "\0\7\0\0\0\xFF\xFF\xFF\xFF\1\0\0\0\0\0\0\0"s;
    const struct {
        std::string what, bytes;
    } files[] = {
        {"another class", TextRecord{"Notes.Song", "text"}.Write("abc")},
        {"another member", TextRecord{"Notes.Note", "tune"}.Write("abc")},
        {"another root", otherRoot + kLibrary + kRecord + kAbc + kEnd},
        {"only a text", kHeader + kAbc + kEnd},
        {"nothing", kHeader + kEnd},
        {"two records", kHeader + kLibrary + kRecord + kAbc + kRecord + "\x0A" + kEnd},
        {"a text that isn't there", kHeader + kLibrary + kRecord + "\x09\4\0\0\0"s + kEnd},
        {"a text of two thousand million bytes", kHeader + kLibrary + kRecord + "\6\3\0\0\0\xFF\xFF\xFF\xFF\7abc"s},
        {"a length without end", kHeader + kLibrary + kRecord + "\6\3\0\0\0"s + std::string(100, '\xFF')},
        {"JSON", R"({"text":"abc"})"},
    };
    for (const auto& [what, bytes] : files) EXPECT_FALSE(kNote.Read(bytes)) << what;
}

}  // namespace
}  // namespace foundation
