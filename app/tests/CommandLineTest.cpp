#include "app/CommandLine.h"

#include <gtest/gtest.h>

namespace app {
namespace {

CommandLine Read(std::vector<const char*> words) {
    words.insert(words.begin(), "quillmont");
    return CommandLine::Read(int(words.size()), words.data());
}

TEST(CommandLine, ReadsEveryOption) {
    const CommandLine line = Read({"--scene",      "Gallery",   "--level",
                                   "fruit",        "--size",    "1080x2400",
                                   "--headless",   "--seed",    "7",
                                   "--days",       "2",         "--data",
                                   "here",         "--backend", "http://127.0.0.1:1",
                                   "--mute",       "--play",    "acts.txt",
                                   "--microphone", "hello.ogg"});
    EXPECT_EQ(line.wish, CommandLine::Wish::Run);
    EXPECT_EQ(line.scene, "Gallery");
    EXPECT_EQ(line.level, "fruit");
    EXPECT_EQ(line.options.width, 1080);
    EXPECT_EQ(line.options.height, 2400);
    EXPECT_TRUE(line.options.headless);
    EXPECT_EQ(line.options.seed, 7u);
    EXPECT_EQ(line.days, 2);
    EXPECT_EQ(line.options.data, "here");
    EXPECT_EQ(line.backend, "http://127.0.0.1:1");
    EXPECT_TRUE(line.options.mute);
    EXPECT_EQ(line.play, "acts.txt");
    EXPECT_EQ(line.microphone, "hello.ogg");
}

TEST(CommandLine, TellsWhatItCannotUnderstand) {
    const struct {
        std::vector<const char*> words;
        const char* message;
    } cases[] = {
        {{"--loud"}, "There is no option \"--loud\". --help lists them."},
        {{"Gallery"}, "There is no option \"Gallery\". --help lists them."},
        {{"--mute", "--scene"}, "--scene needs a value: --scene NAME."},
        {{"--size", "1080"}, "--size takes a size such as 1080x1920, not \"1080\"."},
        {{"--size", "1080x1920cm"}, "--size takes a size such as 1080x1920, not \"1080x1920cm\"."},
        {{"--size", "0x1920"}, "--size takes a size such as 1080x1920, not \"0x1920\"."},
        {{"--days", "two"}, "--days takes a whole number, not \"two\"."},
        {{"--seed", "luck"}, "--seed takes a whole number, not \"luck\"."},
    };
    for (const auto& [words, message] : cases) {
        try {
            Read(words);
            ADD_FAILURE() << "no complaint: " << message;
        } catch (const std::runtime_error& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

}  // namespace
}  // namespace app
