#include "app/tests/SceneNames.h"

#include <filesystem>
#include <regex>

#include "engine/data/Files.h"

namespace app {

std::set<std::string> SceneNames() {
    namespace fs = std::filesystem;
    std::set<std::string> scenes;
    const std::regex recipe("AddRecipe\\(\\s*\"(\\w+)\"");
    const fs::path source = fs::path(PLAYS_FOLDER) / "../../..";
    for (const fs::path& folders : {source, source / "games"})
        for (const auto& folder : fs::directory_iterator(folders)) {
            const std::string text = engine::Files().Read(folder.path() / "Scenes.cpp").value_or("");
            for (std::sregex_iterator found(text.begin(), text.end(), recipe), end; found != end; ++found)
                scenes.insert((*found)[1]);
        }
    return scenes;
}

}  // namespace app
