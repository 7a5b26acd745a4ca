#pragma once

#include <string>

namespace homeserver {

/// A file that is only in memory, for programs and libraries that want one.
class MemoryFile final {
public:
    explicit MemoryFile(const std::string& content = "");
    ~MemoryFile();
    MemoryFile(const MemoryFile&) = delete;
    MemoryFile& operator=(const MemoryFile&) = delete;

    int Number() const { return file_; }
    /// For this process only.
    std::string Path() const { return "/proc/self/fd/" + std::to_string(file_); }
    std::string Content() const;

private:
    const int file_;
};

}  // namespace homeserver
