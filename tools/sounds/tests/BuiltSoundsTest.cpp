#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/sound/SoundBoard.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundDecoder.h"
#include "engine/sound/SoundMixer.h"

namespace tools {
namespace {

const std::filesystem::path built = BUILT_CONTENT_FOLDER;

}  // namespace

TEST(BuiltSounds, AreAllPlayableAndGentle) {
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(built / "sounds")) {
        if (!file.is_regular_file()) continue;
        SCOPED_TRACE(file.path());
        ++count;
        const std::string bytes = engine::Files().Read(file.path()).value();
        const auto decoder =
            engine::SoundDecoder::Open({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
        ASSERT_TRUE(decoder);
        std::vector<engine::SoundFrame> sound(std::size_t(decoder->Frames()));
        ASSERT_TRUE(decoder->Read(0, sound));
        float peak = 0;
        for (const auto& frame : sound) peak = std::max({peak, std::abs(frame.left), std::abs(frame.right)});
        EXPECT_GT(peak, .02f);
        EXPECT_LT(peak, .8f);
    }
    EXPECT_GT(count, 0);
}

TEST(BuiltSounds, LayersOfTheMusicRunInStep) {
    const auto calm = engine::SoundClip::Load(built / "sounds/music/calm.ogg");
    const auto lively = engine::SoundClip::Load(built / "sounds/music/lively.ogg");
    EXPECT_EQ(calm->Frames(), lively->Frames());
}

TEST(BuiltSounds, TheBoardHasNoMistakes) {
    std::string log;
    const auto before = engine::SetLogTarget([&](engine::LogLevel, const std::string& line) { log += line; });
    engine::SoundMixer mixer;
    const auto board = engine::SoundBoard::Load(mixer, built / "sound-board.txt");
    engine::SetLogTarget(before);
    EXPECT_EQ(log, "");
    EXPECT_TRUE(board->HasSnapshot("calm"));
}

}  // namespace tools
