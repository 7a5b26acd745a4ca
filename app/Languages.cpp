#include "app/Languages.h"

#include <memory>

#include "engine/app/App.h"
#include "foundation/language/ReadCSV.h"
#include "ui/Texts.h"

namespace app {

void Speak(engine::World& world, const std::string& language) {
    engine::App& machine = world.System<engine::App>();
    const auto table = machine.files.Read(machine.folders.content / "texts" / (language + ".csv"));
    const auto reader = std::make_shared<foundation::ReadCSV>();
    if (!table || !reader->GenerateLanguageCSV(*table)) return;
    world.System<ui::Texts>().SetLanguage(
        [reader](const std::string& key) {
            const std::string* text = reader->GetStringFromKey(key);
            return text ? *text : key;
        },
        language == "IL_iw");
}

}  // namespace app
