#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "engine/data/tests/TemporaryFolder.h"

namespace app {
namespace {

namespace fs = std::filesystem;

std::vector<fs::path> Plays() {
    std::vector<fs::path> plays;
    for (const auto& entry : fs::recursive_directory_iterator(PLAYS_FOLDER))
        if (entry.path().extension() == ".play") plays.push_back(entry.path());
    return plays;
}

/// The options in the script's first line: "# --level Games_Data/FallingObjects/Levels/fruit".
std::string OptionsOf(const fs::path& play) {
    std::ifstream file(play);
    std::string line;
    std::getline(file, line);
    return line.starts_with("# --") ? line.substr(1) : "";
}

/// Plays each script of the folder "plays" in the scene after which its folder is named, in a program of its own, whose
/// server knows the families and the school of "plays/seed.json".
class PlaysTest : public testing::TestWithParam<fs::path> {};

TEST_P(PlaysTest, EndsWell) {
    const engine::TemporaryFolder data;
    fs::create_directory(data / "homeserver");
    fs::copy(fs::path(PLAYS_FOLDER) / "seed.json", data / "homeserver");
    const std::string scene = GetParam().parent_path().filename();
    const std::string command = "'" QUILLMONT_PROGRAM "' --headless --scene " + scene + " --data '" +
                                fs::path(data).string() + "' --play '" + GetParam().string() + "'" +
                                OptionsOf(GetParam());
    EXPECT_EQ(std::system(command.c_str()), 0) << command;
}

std::string NameOf(const testing::TestParamInfo<fs::path>& play) {
    std::string name = play.param.parent_path().filename().string() + "_" + play.param.stem().string();
    std::ranges::replace(name, '-', '_');
    return name;
}

INSTANTIATE_TEST_SUITE_P(All, PlaysTest, testing::ValuesIn(Plays()), NameOf);

}  // namespace
}  // namespace app
