#include "engine/sound/SoundBoard.h"

#include <cmath>
#include <fstream>
#include <limits>

#include "engine/core/tests/LogLines.h"
#include "engine/data/tests/TemporaryFolder.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/tests/Listening.h"

namespace engine {
namespace {

constexpr float kInfinity = std::numeric_limits<float>::infinity();

struct SoundBoardTest : testing::Test {
    SoundMixer mixer;
    std::shared_ptr<SoundBoard> board = SoundBoard::Create(mixer);
    SoundSource music{mixer};

    SoundBoardTest() {
        board->AddGroup("master");
        board->AddGroup("music", "master");
        board->AddLevel("masterVolume", "master", 0);
        board->AddLevel("musicVolume", "music", 0);
        board->AddSnapshot("story", {{"music", -20}});
        board->AddSnapshot("quiet", {{"master", -kInfinity}});
        board->AddSnapshot("normal");
        music.SetGroup(board->Group("music"));
        music.SetClip(Tone(48000));
        music.SetLoop(true);
        music.Play();
    }
    float LoudnessAfter(double seconds) { return Listen(mixer, std::size_t(seconds * SoundMixer::rate)).back().left; }
};

}  // namespace

TEST_F(SoundBoardTest, LevelsAreDecibelsAndAlwaysSafe) {
    const struct {
        float set, kept, loudness;
    } cases[] = {{-20, -20, .05f},           {0, 0, .5f},          {-80, -80, 0},
                 {-6.0206f, -6.0206f, .25f}, {-kInfinity, -80, 0}, {std::nanf(""), -80, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.set);
        EXPECT_TRUE(board->SetLevel("musicVolume", c.set));
        EXPECT_FLOAT_EQ(*board->Level("musicVolume"), c.kept);
        EXPECT_NEAR(LoudnessAfter(.1), c.loudness, 1e-5);
    }
    board->SetLevel("musicVolume", -20);
    board->SetLevel("masterVolume", -20);
    EXPECT_NEAR(LoudnessAfter(.1), .005, 1e-5);
}

TEST_F(SoundBoardTest, SnapshotsFadeOverTime) {
    EXPECT_TRUE(board->ShowSnapshot("story", 2));
    EXPECT_NEAR(LoudnessAfter(1), .5 * .55, .002);
    EXPECT_TRUE(board->ShowSnapshot("quiet", 1));  // from where it is now
    EXPECT_NEAR(LoudnessAfter(.5), .5 * .775 * .5, .002);
    LoudnessAfter(.6);
    EXPECT_FLOAT_EQ(LoudnessAfter(.1), 0);
    board->ShowSnapshot("normal", 0);
    EXPECT_FLOAT_EQ(LoudnessAfter(.1), .5f);
}

TEST_F(SoundBoardTest, ALevelThatIsOffStaysOffInEverySnapshot) {
    board->SetLevel("musicVolume", SoundBoard::silence);
    board->ShowSnapshot("normal", 0);
    EXPECT_FLOAT_EQ(LoudnessAfter(.1), 0);
    board->ShowSnapshot("story", 0);
    EXPECT_FLOAT_EQ(*board->Level("musicVolume"), SoundBoard::silence);
}

TEST_F(SoundBoardTest, LogsUnknownNamesOnce) {
    LogLines log;
    EXPECT_FALSE(board->Group("musik"));
    EXPECT_FALSE(board->SetLevel("musikVolume", 0));
    EXPECT_FALSE(board->ShowSnapshot("storm", 0));
    const auto lines = log.Take();
    ASSERT_EQ(lines.size(), 3u);
    EXPECT_NE(lines[2].find("storm"), std::string::npos);
}

TEST_F(SoundBoardTest, ReadsATextFile) {
    const TemporaryFolder folder;
    const auto file = folder / "board.txt";
    std::ofstream(file) << "# The desk\n"
                           "group master\n"
                           "group speech in master   # words\n"
                           "level speechVolume of speech -3\n"
                           "snapshot \"bed time\" master -6 speech 2.5\n"
                           "group song in musik\n"
                           "level a of speech loud\n"
                           "volume 11\n";
    LogLines log;
    const auto read = SoundBoard::Load(mixer, file);
    EXPECT_FLOAT_EQ(read->Level("speechVolume").value(), -3);
    EXPECT_TRUE(read->HasSnapshot("bed time"));
    const auto lines = log.Take();
    ASSERT_EQ(lines.size(), 3u);
    for (int i = 0; i < 3; ++i) EXPECT_NE(lines[i].find("board.txt:" + std::to_string(6 + i)), std::string::npos);
}

}  // namespace engine
