#include "engine/data/Files.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fstream>

#include "engine/core/Log.h"
#include "engine/data/Disk.h"
#include "engine/data/FileWriter.h"
#include "engine/data/SaveQueue.h"

namespace engine {
namespace {

Disk& RealDisk() {
    static Disk disk;
    return disk;
}

}  // namespace

Files::Files(Saving saving) : Files(RealDisk(), saving) {}

Files::Files(Disk& disk, Saving saving)
    : disk_(disk), queue_(saving == Saving::InBackground ? std::make_unique<SaveQueue>(disk) : nullptr) {}

Files::~Files() = default;

bool Files::Save(const Path& path, std::string_view bytes, FileAccess access) {
    AwaitQueue();
    return FileWriter::Save(disk_, path, bytes, access);
}

void Files::SaveSoon(const Path& path, std::string bytes, FileAccess access, OnEnd onEnd) {
    if (queue_) return queue_->Add(path, std::move(bytes), access, std::move(onEnd));
    const bool saved = Save(path, bytes, access);
    if (onEnd) onEnd(saved);
}

void Files::Tick() {
    if (queue_) queue_->CallBack();
}

void Files::Finish() {
    AwaitQueue();
    Tick();
}

bool Files::IsDiskFull() const { return disk_.isFull; }

void Files::AwaitQueue() const {
    if (queue_) queue_->Await();
}

std::optional<std::string> Files::Read(const Path& path, std::size_t limit) const {
    const auto fail = [&](const std::string& reason) {
        LogError("cannot read " + path.string() + ": " + reason);
        return std::nullopt;
    };
    if (auto coming = queue_ ? queue_->Find(path) : std::nullopt) {
        if (coming->size() > limit) return fail("it is too large");
        return coming;
    }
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
    return (queue_ && queue_->Find(path)) || std::filesystem::exists(path, ignored);
}

bool Files::Remove(const Path& path) {
    AwaitQueue();
    std::error_code error;
    std::filesystem::remove(path, error);
    if (error) LogError("cannot remove " + path.string() + ": " + error.message());
    return !error;
}

std::vector<std::string> Files::List(const Path& folder) const {
    AwaitQueue();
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
    AwaitQueue();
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
