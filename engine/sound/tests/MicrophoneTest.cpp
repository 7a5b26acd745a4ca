#include "engine/sound/Microphone.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "engine/data/tests/TemporaryFolder.h"

namespace engine {

TEST(Microphone, IsFoundWhereThereIsOne) {
    for (const auto& [driver, found] : {std::pair{"dummy", true}, {"none of this machine's", false}}) {
        setenv("SDL_AUDIODRIVER", driver, 1);
        const auto names = Microphones().Names();
        EXPECT_EQ(!names.empty(), found) << driver;
        if (found) EXPECT_EQ(names.front(), "") << "the one that its owner has chosen for the whole system";
    }
    unsetenv("SDL_AUDIODRIVER");
}

TEST(Microphone, HearsUntilItIsPaused) {
    const TemporaryFolder folder;
    const std::vector<float> room(32000, .25f);
    std::ofstream(folder / "room.raw", std::ios::binary)
        .write(reinterpret_cast<const char*>(room.data()), std::streamsize(room.size() * sizeof(float)));
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILEIN", (folder / "room.raw").c_str(), 1);

    Microphones microphones;
    const auto microphone = microphones.Open(microphones.Names().front(), 16000);
    ASSERT_TRUE(microphone);
    std::vector<float> heard;
    for (int i = 0; i < 500 && heard.empty(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        heard = microphone->Read();
    }
    ASSERT_FALSE(heard.empty());
    EXPECT_EQ(heard.front(), .25f);

    microphone->SetPaused(true);
    microphone->Read();
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    EXPECT_TRUE(microphone->Read().empty());
    unsetenv("SDL_DISKAUDIOFILEIN");
    unsetenv("SDL_AUDIODRIVER");
}

}  // namespace engine
