#pragma once

#include <cstddef>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Disk;

enum class FileAccess { Everyone, OwnerOnly };

/// The one door to the disk. Any thread may use it. A failure is a result and one log line with the file's name and the
/// reason.
class Files final {
public:
    using Path = std::filesystem::path;

    Files();
    explicit Files(Disk& disk) : disk_(disk) {}

    /// Writes a whole file, and its folders where missing. Whatever happens, power cuts included, the file then holds
    /// all of the old content or all of the new; true means the new, for good.
    bool Save(const Path& path, std::string_view bytes, FileAccess access = FileAccess::Everyone);

    /// Nothing for a missing file (without a log line), an unreadable one or one above the limit.
    std::optional<std::string> Read(const Path& path, std::size_t limit = kReadLimit) const;

    bool Exists(const Path& path) const;

    /// True when there is no such file afterwards.
    bool Remove(const Path& path);

    /// The names in a folder, sorted; none for a missing folder.
    std::vector<std::string> List(const Path& folder) const;

    /// Renames a file that cannot be understood to "x.unreadable", "x.unreadable-2" ..., whichever is free, so that it
    /// is not lost when its successor is saved.
    bool KeepAside(const Path& path);

    static constexpr std::size_t kReadLimit = std::size_t(256) << 20;

private:
    Disk& disk_;
};

}  // namespace engine
