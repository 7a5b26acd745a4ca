#include "engine/data/Base64.h"

#include <gtest/gtest.h>

namespace engine {

TEST(Base64, KeepsBytesOfEveryLength) {
    for (const auto& [bytes, text] : {std::pair<std::string, std::string>{"", ""},
                                      {"a", "YQ=="},
                                      {"ab", "YWI="},
                                      {"abc", "YWJj"},
                                      {{'\0', '\xff', '\x80', '\n'}, "AP+ACg=="}}) {
        EXPECT_EQ(EncodeBase64(bytes), text);
        EXPECT_EQ(DecodeBase64(text), bytes);
    }
}

TEST(Base64, RefusesWhatIsNone) {
    for (const char* text : {"a", "abc", "ab!=", "====", "=", "YQ===="}) EXPECT_FALSE(DecodeBase64(text)) << text;
}

}  // namespace engine
