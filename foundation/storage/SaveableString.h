#pragma once

#include <filesystem>
#include <string>

#include "foundation/storage/TextRecord.h"

namespace foundation {

/// One text that outlasts the run, in a file of its own: that of "abc" is abc.sav.
class SaveableString final {
public:
    static constexpr char kTypeName[] = "foundation::SaveableString";

    explicit SaveableString(const std::string& key, TextRecord record = {"Quillmont.ByteString", "savedString"})
        : fileName_(key + ".sav"), record_(record) {}

    std::filesystem::path FilePath() const;

    /// False, with the reason in the log, when it failed; the file then still holds the older text.
    bool Save(const std::string& text) const;
    /// Empty when there is no file. One that can't be read is kept aside.
    std::string Load() const;
    void Wipe() const;

private:
    std::string fileName_;
    TextRecord record_;
};

}  // namespace foundation
