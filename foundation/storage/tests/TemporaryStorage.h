#pragma once

#include <stdlib.h>

#include <cerrno>

#include "engine/data/Disk.h"
#include "foundation/storage/Storage.h"

namespace foundation {

/// A storage that is empty at first and leaves nothing behind.
class TemporaryStorage final {
public:
    /// While set, nothing can be written.
    bool full = false;

    ~TemporaryStorage() {
        storage_.reset();
        std::filesystem::remove_all(folder_);
    }
    Storage* operator->() { return &*storage_; }
    /// What the next start of the app finds.
    void Restart() {
        storage_.reset();
        storage_.emplace(engine::Folders::Find("quillmont", folder_), engine::Files(disk_));
    }

private:
    struct SmallDisk final : engine::Disk {
        const bool& full;
        explicit SmallDisk(const bool& full) : full(full) {}
        ssize_t Write(int file, const char* bytes, std::size_t count) override {
            if (!full) return Disk::Write(file, bytes, count);
            errno = ENOSPC;
            return -1;
        }
    };
    static std::filesystem::path MakeFolder() {
        std::string name = std::filesystem::temp_directory_path() / "storage-XXXXXX";
        return mkdtemp(name.data());
    }

    const std::filesystem::path folder_ = MakeFolder();
    SmallDisk disk_{full};
    std::optional<Storage> storage_{std::in_place, engine::Folders::Find("quillmont", folder_), engine::Files(disk_)};
};

}  // namespace foundation
