#include "tools/levels/NumberLevel.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

namespace levels {
namespace {

TEST(NumberLevelTest, MakesBlocksOfLetters) {
    const auto level = nlohmann::json::parse(
        MakeNumberLevel("name  Half\nworld Cave\n\nmap\n###\n#@a\n\nlegend\na door 1 1/2\n\nsolution\nwalk to c1\n"));
    EXPECT_EQ(level["name"], "Half");
    EXPECT_EQ(level["mapSkin"], "Cave");
    const auto& door = level["blocksData"].back();
    EXPECT_EQ(door["BlockType"], "FullFractionDoor");
    EXPECT_EQ(door["GridPosition"], (nlohmann::json{{"x", 2}, {"y", 0}}));
    EXPECT_EQ(door["FractionValue"], (nlohmann::json{{"Numerator", 3}, {"Denominator", 2}}));
    EXPECT_EQ(level["solution"][0]["to"], (nlohmann::json{{"x", 2}, {"y", 1}}));
}

TEST(NumberLevelTest, TellsWhatIsWrong) {
    const struct {
        const char *map, *what;
    } kMistakes[]{
        {"map\n#.#\n", "no badger"},
        {"map\n@!\n", "\"!\""},
        {"world Moon\nmap\n@\n", "Moon"},
        {"map\n@a\nlegend\na door x\n", "\"x\" is no number"},
        {"map\n@a\nlegend\na lantern\n", "lantern"},
        {"map\n@\nsolution\ncarry a1\n", "line 4"},
        {"map\n@\nsolution\nwalk to 11\n", "\"11\" is no cell"},
    };
    for (const auto& [map, what] : kMistakes) try {
            MakeNumberLevel(map);
            ADD_FAILURE() << map;
        } catch (const LevelError& error) {
            EXPECT_NE(std::string(error.what()).find(what), std::string::npos) << error.what();
        }
}

}  // namespace
}  // namespace levels
