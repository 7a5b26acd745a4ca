#include "engine/data/Files.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fstream>

#include "engine/core/Log.h"
#include "engine/data/Disk.h"
#include "engine/data/FileWriter.h"

namespace engine {
namespace {

Disk& RealDisk() {
    static Disk disk;
    return disk;
}

}  // namespace

Files::Files() : disk_(RealDisk()) {}

bool Files::Save(const Path& path, std::string_view bytes, FileAccess access) {
    FileWriter writer(disk_, path, access);
    return writer.Write(bytes) && writer.Commit();
}

std::optional<std::string> Files::Read(const Path& path, std::size_t limit) const {
    const auto fail = [&](const std::string& reason) {
        LogError("cannot read " + path.string() + ": " + reason);
        return std::nullopt;
    };
    std::error_code ignored;
    if (!Exists(path)) return std::nullopt;
    if (!std::filesystem::is_regular_file(path, ignored)) return fail("it is no file");

    std::ifstream file(path, std::ios::binary | std::ios::ate);
    if (!file) return fail(std::strerror(errno));
    const std::streamoff size = file.tellg();  // of the file opened here: another may take its place meanwhile
    if (std::size_t(size) > limit) return fail("it is too large");

    std::string bytes(std::size_t(size), '\0');
    if (!file.seekg(0).read(bytes.data(), size)) return fail(std::strerror(errno));
    return bytes;
}

bool Files::Exists(const Path& path) const {
    std::error_code ignored;
    return std::filesystem::exists(path, ignored);
}

bool Files::Remove(const Path& path) {
    std::error_code error;
    std::filesystem::remove(path, error);
    if (error) LogError("cannot remove " + path.string() + ": " + error.message());
    return !error;
}

std::vector<std::string> Files::List(const Path& folder) const {
    std::vector<std::string> names;
    std::error_code error;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
        if (std::string name = entry->path().filename(); !FileWriter::IsBeside(name)) names.push_back(std::move(name));
    if (error && error != std::errc::no_such_file_or_directory)
        LogError("cannot list " + folder.string() + ": " + error.message());
    std::ranges::sort(names);
    return names;
}

bool Files::KeepAside(const Path& path) {
    const std::string aside = path.string() + ".unreadable";
    std::string name = aside;
    for (int number = 2; disk_.Rename(path.c_str(), name.c_str(), false) != 0; ++number) {
        if (errno != EEXIST) {
            LogError("cannot keep " + path.string() + " aside: " + std::strerror(errno));
            return false;
        }
        name = aside + "-" + std::to_string(number);
    }
    LogWarning(path.string() + " cannot be understood and is kept as " + name);
    return true;
}

}  // namespace engine
