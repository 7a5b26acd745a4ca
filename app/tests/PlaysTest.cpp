#include <gtest/gtest.h>
#include <stdlib.h>

#include <algorithm>
#include <filesystem>

namespace app {
namespace {

namespace fs = std::filesystem;

std::vector<fs::path> Plays() {
    std::vector<fs::path> plays;
    for (const auto& entry : fs::recursive_directory_iterator(PLAYS_FOLDER))
        if (entry.path().extension() == ".play") plays.push_back(entry.path());
    return plays;
}

/// Plays each script of the folder "plays" in the scene after which its folder is named, in a program of its own, whose
/// server knows the families and the school of "plays/seed.json".
class PlaysTest : public testing::TestWithParam<fs::path> {};

TEST_P(PlaysTest, EndsWell) {
    std::string data = fs::temp_directory_path() / "quillmont-play-XXXXXX";
    ASSERT_TRUE(mkdtemp(data.data()));
    fs::create_directory(fs::path(data) / "homeserver");
    fs::copy(fs::path(PLAYS_FOLDER) / "seed.json", fs::path(data) / "homeserver");
    const std::string scene = GetParam().parent_path().filename();
    const std::string command = "'" QUILLMONT_PROGRAM "' --headless --size 1920x1080 --scene " + scene + " --data '" +
                                data + "' --play '" + GetParam().string() + "'";
    EXPECT_EQ(std::system(command.c_str()), 0) << command;
    fs::remove_all(data);
}

std::string NameOf(const testing::TestParamInfo<fs::path>& play) {
    std::string name = play.param.parent_path().filename().string() + "_" + play.param.stem().string();
    std::ranges::replace(name, '-', '_');
    return name;
}

INSTANTIATE_TEST_SUITE_P(All, PlaysTest, testing::ValuesIn(Plays()), NameOf);

}  // namespace
}  // namespace app
