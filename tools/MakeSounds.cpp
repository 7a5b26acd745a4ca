#include <cstdio>
#include <filesystem>
#include <set>
#include <stdexcept>
#include <string>

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/sound/OggEncoder.h"
#include "tools/sounds/RecipeReader.h"
#include "tools/sounds/SoundRenderer.h"

namespace {

constexpr float kQuality = .4f;

void RemoveOthers(const std::filesystem::path& folder, const std::set<std::string>& names) {
    engine::Files files;
    for (const std::string& name : files.List(folder))
        if (!names.contains(name)) files.Remove(folder / name);
}

}  // namespace

int main(int count, char** arguments) try {
    if (count != 4) {
        std::fprintf(stderr,
                     "Plays the recipes of a set of sounds and saves each as an Ogg file.\n"
                     "usage: make_sounds <set.sounds> <sound font> <folder of the set>\n");
        return 2;
    }
    const std::filesystem::path set = arguments[1], folder = arguments[3];
    tools::SoundRenderer renderer(arguments[2]);
    create_directories(folder);
    std::set<std::string> names;
    for (const tools::Recipe& recipe : tools::ReadRecipes(set)) {
        const auto ogg = engine::EncodeOgg(renderer.Render(recipe, set), tools::sampleRate, kQuality);
        const std::string name = recipe.name + ".ogg";
        const std::string_view bytes(reinterpret_cast<const char*>(ogg.data()), ogg.size());
        if (!engine::Files().Save(folder / name, bytes)) return 1;
        names.insert(name);
    }
    RemoveOthers(folder, names);
} catch (const std::exception& mistake) {
    engine::LogError(mistake.what());
    return 1;
}
