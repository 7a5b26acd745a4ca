#pragma once

#include <stdlib.h>

#include "foundation/storage/Storage.h"

namespace foundation {

/// A storage that is empty at first and leaves nothing behind.
class TemporaryStorage final {
public:
    ~TemporaryStorage() {
        storage_.reset();
        std::filesystem::remove_all(folder_);
    }
    Storage* operator->() { return &*storage_; }
    /// What the next start of the app finds.
    void Restart() {
        storage_.reset();
        storage_.emplace(engine::Folders::Find("quillmont", folder_));
    }

private:
    static std::filesystem::path MakeFolder() {
        std::string name = std::filesystem::temp_directory_path() / "storage-XXXXXX";
        return mkdtemp(name.data());
    }

    const std::filesystem::path folder_ = MakeFolder();
    std::optional<Storage> storage_{engine::Folders::Find("quillmont", folder_)};
};

}  // namespace foundation
