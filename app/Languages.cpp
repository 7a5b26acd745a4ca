#include "app/Languages.h"

#include <map>
#include <sstream>

#include "engine/app/App.h"
#include "ui/Texts.h"

namespace app {

void Speak(engine::World& world, const std::string& language) {
    engine::App& machine = world.System<engine::App>();
    const auto table = machine.files.Read(machine.folders.content / "texts" / (language + ".csv"));
    std::map<std::string, std::string> texts;
    std::istringstream lines(table.value_or(""));
    for (std::string line; std::getline(lines, line);)
        if (const std::size_t comma = line.find(",,"); comma != std::string::npos)
            texts[line.substr(0, comma)] = line.substr(comma + 2);
    world.System<ui::Texts>().SetLanguage(
        [texts](const std::string& key) {
            const auto found = texts.find(key);
            return found == texts.end() ? key : found->second;
        },
        language == "IL_iw");
}

}  // namespace app
