#pragma once

#include <cerrno>

#include "engine/core/World.h"
#include "engine/data/Disk.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"
#include "engine/data/tests/TemporaryFolder.h"

namespace foundation {

/// A world with files and preferences of its own: none at first, and none are left behind. It has no screen; PlayedApp
/// has one.
class TestApp final {
public:
    /// While set, nothing can be written.
    bool diskFull = false;

private:
    struct SmallDisk final : engine::Disk {
        const bool& full;
        explicit SmallDisk(const bool& fullNow) : full(fullNow) {}
        ssize_t Write(int file, const char* bytes, std::size_t count) override {
            if (!full) return Disk::Write(file, bytes, count);
            errno = ENOSPC;
            return -1;
        }
    };

    engine::TemporaryFolder folder_;
    SmallDisk disk_{diskFull};

public:
    engine::Files files{disk_};
    engine::Folders folders = engine::Folders::Find("quillmont", folder_);
    engine::Preferences preferences{files, folders.data / "preferences.json"};
    engine::World world;

    TestApp() {
        world.Provide(files);
        world.Provide(folders);
        world.Provide(preferences);
    }
};

}  // namespace foundation
