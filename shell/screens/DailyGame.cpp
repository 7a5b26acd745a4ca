#include "shell/screens/DailyGame.h"

#include <algorithm>
#include <charconv>

#include "engine/core/World.h"
#include "engine/data/Preferences.h"

namespace shell {

int DailyLevel(engine::World& world, const std::string& scene, int byItself) {
    const std::string text = world.System<engine::Preferences>().GetText(scene + "_level", std::to_string(byItself));
    int number = 1;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return std::max(number, 1);
}

}  // namespace shell
