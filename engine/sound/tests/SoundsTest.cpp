#include "engine/sound/Sounds.h"

#include <fstream>
#include <thread>

#include "engine/data/tests/TemporaryFolder.h"
#include "engine/sound/OggEncoder.h"
#include "engine/sound/tests/Listening.h"

namespace engine {

TEST(Sounds, FindsSoundsByNameAndKeepsThem) {
    const TemporaryFolder content;
    std::filesystem::create_directories(content / "sounds/ui");
    const auto file = EncodeOgg(Sine(4800, 100), SoundMixer::rate, .4f);
    std::ofstream(content / "sounds/ui/tap.ogg", std::ios::binary)
        .write(reinterpret_cast<const char*>(file.data()), std::streamsize(file.size()));

    LogLines log;
    {
        Sounds sounds(content);
        while (!sounds.Preload("ui")) std::this_thread::yield();
        const auto tap = sounds.Get("ui/tap");
        EXPECT_TRUE(tap);
        EXPECT_EQ(sounds.Get("ui/tap"), tap);
        EXPECT_FALSE(sounds.Get("ui/moo"));
        EXPECT_FALSE(sounds.Get("ui/moo"));
    }
    ASSERT_EQ(log.lines.size(), 1u);
    EXPECT_NE(log.lines[0].find("ui/moo"), std::string::npos);
}

}  // namespace engine
