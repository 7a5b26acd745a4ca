#include "engine/sound/Microphone.h"

#include <gtest/gtest.h>
#include <stdlib.h>

namespace engine {

TEST(Microphone, IsFoundWhereThereIsOne) {
    for (const auto& [driver, found] : {std::pair{"dummy", true}, {"none of this machine's", false}}) {
        setenv("SDL_AUDIODRIVER", driver, 1);
        EXPECT_EQ(!Microphones().Names().empty(), found) << driver;
    }
    unsetenv("SDL_AUDIODRIVER");
}

}  // namespace engine
