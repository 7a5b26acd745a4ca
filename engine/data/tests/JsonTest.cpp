#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(ParseJson, KeepsTheOrderOfKeys) {
    const char* text = R"({"zebra":[1,2.5,"]]\"[["],"ant":null})";
    EXPECT_EQ(ParseJson(text)->dump(), text);
}

TEST(ParseJson, RefusesWhatIsNotJsonOrTooDeep) {
    const auto nested = [](int depth) { return std::string(depth, '[') + std::string(depth, ']'); };
    EXPECT_TRUE(ParseJson(nested(200)));
    const std::string refused[] = {
        "", "{", "{} x", "[1,]", "\"\xff\"", "1e999", nested(201), nested(100'000), std::string(100'000, '[')};
    for (const std::string& text : refused) EXPECT_FALSE(ParseJson(text)) << text.substr(0, 20);
}

}  // namespace
}  // namespace engine
