#include "engine/data/Folders.h"

#include <algorithm>
#include <cstdlib>

namespace engine {
namespace {

namespace fs = std::filesystem;

/// The folder that the environment names; a relative one does not count.
fs::path UserFolder(const char* variable, const char* belowHome) {
    if (const char* named = std::getenv(variable); named && fs::path(named).is_absolute()) return named;
    const char* home = std::getenv("HOME");
    return fs::path(home ? home : "/") / belowHome;
}

}  // namespace

Folders Folders::Find(std::string_view appName, const std::optional<fs::path>& apart) {
    const fs::path content = fs::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
    if (apart) return {fs::absolute(*apart), fs::absolute(*apart) / "cache", content};
    return {UserFolder("XDG_DATA_HOME", ".local/share") / appName, UserFolder("XDG_CACHE_HOME", ".cache") / appName,
            content};
}

std::optional<fs::path> Inside(const fs::path& folder, std::string_view name) {
    const fs::path relative(name);
    if (name.find('\0') != name.npos || relative.is_absolute()) return std::nullopt;
    if (std::ranges::find(relative, "..") != relative.end()) return std::nullopt;

    std::error_code error;
    const fs::path root = fs::weakly_canonical(folder, error);
    const fs::path target = error ? fs::path() : fs::weakly_canonical(folder / relative, error);
    const auto [rootEnd, rest] = std::ranges::mismatch(root, target);
    if (error || rootEnd != root.end() || rest == target.end()) return std::nullopt;
    return folder / relative;
}

}  // namespace engine
