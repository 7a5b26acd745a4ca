#include <gtest/gtest.h>

#include "foundation/tests/TestApp.h"
#include "games/pipes_oneline/pipes/progress/MissionsBinary.h"
#include "games/pipes_oneline/pipes/progress/MissionsXml.h"
#include "games/pipes_oneline/pipes/progress/ProgressStore.h"

namespace Pipes {
namespace {

std::vector<MissionData> NewMissions(int levels = 3) {
    std::vector<MissionData> missions;
    for (int mission = 1; mission <= 3; ++mission) {
        missions.push_back({.ID = mission, .isLocked = false});
        for (int level = 1; level <= levels; ++level)
            missions.back().levelsData.push_back({.ID = level, .isLocked = level > 1});
    }
    return missions;
}

class PipesProgressTest : public testing::TestWithParam<SerializationMethod> {
protected:
    ProgressStore Load(int levels = 3) {
        ProgressStore store(app_.world, GetParam());
        store.InitGameData(NewMissions(levels));
        return store;
    }

    foundation::TestApp app_;
};

TEST_P(PipesProgressTest, AWinUnlocksWhatComesNextUntilTheChildBeginsAnew) {
    Load().SaveWin(1, 1);
    EXPECT_FALSE(Load().Missions()[0].levelsData[1].isLocked);
    EXPECT_TRUE(Load().Missions()[0].levelsData[2].isLocked);
    EXPECT_TRUE(Load().Missions()[1].levelsData[1].isLocked);
    Load().ResetGameData();
    EXPECT_TRUE(Load().Missions()[0].levelsData[1].isLocked);
    EXPECT_FALSE(Load().Missions()[0].levelsData[0].isLocked);
}

INSTANTIATE_TEST_SUITE_P(, PipesProgressTest,
                         testing::Values(SerializationMethod::PLAYER_PREFS, SerializationMethod::BINARY,
                                         SerializationMethod::XML));

class PipesSaveFileTest : public PipesProgressTest {};

TEST_P(PipesSaveFileTest, AfterTheLastLevelTheNextMissionOpens) {
    Load().ResetGameData();
    EXPECT_TRUE(Load().Missions()[1].isLocked);
    Load().SaveWin(1, 3);
    EXPECT_FALSE(Load().Missions()[1].isLocked);
    EXPECT_TRUE(Load().Missions()[2].isLocked);
}

TEST_P(PipesSaveFileTest, AMissionWithAnotherNumberOfLevelsBeginsAnew) {
    Load().SaveWin(1, 1);
    EXPECT_EQ(Load(4).Missions(), NewMissions(4));
}

TEST_P(PipesSaveFileTest, AFileThatCannotBeReadIsKeptAside) {
    const std::string name = GetParam() == SerializationMethod::BINARY ? "pipes.bin" : "pipes.xml";
    app_.files.Save(app_.folders.data / name, "what is this?");
    EXPECT_EQ(Load().Missions(), NewMissions());
    EXPECT_EQ(app_.files.Read(app_.folders.data / (name + ".unreadable")), "what is this?");
}

INSTANTIATE_TEST_SUITE_P(, PipesSaveFileTest, testing::Values(SerializationMethod::BINARY, SerializationMethod::XML));

TEST(PipesMissionsXmlTest, OnlyItsOwnFormIsRead) {
    const std::vector<MissionData> missions{
        {.ID = 1, .isLocked = false, .levelsData = {{1, false, StarsNumber::TWO, -7}, {2}}}, {.ID = 2}};
    const std::string text = WriteMissionsXml(missions);
    EXPECT_EQ(ReadMissionsXml(text), missions);
    const std::pair<std::string, std::string> changes[]{
        {"TWO", "SEVEN"}, {"<ID>1", "<ID>one"}, {"<LevelData>", "<Program>"}, {"true", "2"}, {"</ArrayOf", "</"}};
    for (const auto& [from, to] : changes) {
        std::string changed = text;
        changed.replace(changed.find(from), from.size(), to);
        EXPECT_FALSE(ReadMissionsXml(changed)) << to;
    }
    for (std::size_t size = 0; size + 1 < text.size(); size += 7) EXPECT_FALSE(ReadMissionsXml(text.substr(0, size)));
}

TEST(PipesMissionsBinaryTest, OnlyMissionsAreRead) {
    const std::vector<MissionData> missions{
        {.ID = 1, .isLocked = false, .levelsData = {{1, false, StarsNumber::TWO, -7}, {2}}}, {.ID = 2}};
    const std::string bytes = WriteMissionsBinary(missions);
    EXPECT_EQ(ReadMissionsBinary(bytes), missions);
    for (std::size_t size = 0; size < bytes.size(); ++size) EXPECT_FALSE(ReadMissionsBinary(bytes.substr(0, size)));
    for (const std::string name : {"MissionData", "LevelData", "starsNumber"}) {
        std::string changed = bytes;
        for (std::size_t at = 0; (at = changed.find(name, at)) != changed.npos;) changed[at] = 'X';
        EXPECT_FALSE(ReadMissionsBinary(changed)) << name;
    }
}

}  // namespace
}  // namespace Pipes
