#include "foundation/links/MailOpener.h"

#include <fstream>
#include <string>

#include "engine/app/Links.h"
#include "engine/core/World.h"
#include "foundation/settings/GlobalSettings.h"

namespace foundation {
namespace {

namespace fs = std::filesystem;

fs::path NewestIn(const fs::path& folder) {
    fs::path newest;
    fs::file_time_type latest = fs::file_time_type::min();
    std::error_code missing;
    for (const auto& letter : fs::directory_iterator(folder, missing)) {
        const auto time = letter.last_write_time(missing);
        if (time < latest) continue;
        latest = time;
        newest = letter.path();
    }
    return newest;
}

}  // namespace

void MailOpener::OpenMail() {
    engine::World& world = engine::World::Current();
    const auto& links = world.System<engine::Links>();
    const fs::path letter = NewestIn(world.System<LetterFolder>().path);
    if (letter.empty()) {
        links.Open("mailto:");
        return;
    }
    std::string about;  // a code, or the address of a page
    std::getline(std::ifstream(letter) >> std::ws, about);
    about.starts_with("http") ? links.Open(about) : links.OpenFile(letter);
}

void MailOpener::OpenMailIfWanted() {
    if (GlobalSettings::Current().verifyOpenEmail) OpenMail();
}

}  // namespace foundation
