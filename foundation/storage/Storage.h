#pragma once

#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"

namespace foundation {

/// All that the app keeps on this device. The program makes one when it starts, lets its preferences tick every frame
/// and flushes them when it is paused; they are also flushed at the end. A test makes a storage of its own.
class Storage final {
public:
    explicit Storage(engine::Folders places);
    ~Storage();
    Storage(const Storage&) = delete;
    Storage& operator=(const Storage&) = delete;

    static Storage& Current();

    const engine::Folders folders;
    engine::Files files;
    engine::Preferences preferences{files, folders.data / "preferences.json"};
};

}  // namespace foundation
