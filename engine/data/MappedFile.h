#pragma once

#include <cstdint>
#include <filesystem>
#include <span>

namespace engine {

/// The bytes of a file of the app's own. Only those that are looked at are in memory.
class MappedFile final {
public:
    /// Empty when there is no such file.
    explicit MappedFile(const std::filesystem::path& path);
    ~MappedFile();
    MappedFile(const MappedFile&) = delete;
    MappedFile& operator=(const MappedFile&) = delete;

    std::span<const std::uint8_t> Bytes() const { return bytes_; }
    /// Takes no memory until somebody looks at it again.
    void Rest() const;

private:
    std::span<const std::uint8_t> bytes_;
};

}  // namespace engine
