#include "app/PagesKey.h"

#include <sys/random.h>

#include <cstdlib>
#include <string>

#include "engine/data/Files.h"
#include "engine/data/Text.h"

namespace app {
namespace {

constexpr char kVariable[] = "QUILLMONT_PAGES_KEY";

std::string NewKey() {
    char bytes[16];
    if (getrandom(bytes, sizeof bytes, 0) != sizeof bytes) return "";
    return engine::ToHex({bytes, sizeof bytes});
}

}  // namespace

void ProvidePagesKey(const std::filesystem::path& data) {
    if (std::getenv(kVariable)) return;
    engine::Files files;
    const std::filesystem::path file = data / "pages-key";
    std::string key = files.Read(file).value_or("");
    if (key.empty()) {
        key = NewKey();
        if (!files.Save(file, key, engine::FileAccess::OwnerOnly)) return;
    }
    if (!key.empty()) setenv(kVariable, key.c_str(), 1);
}

}  // namespace app
