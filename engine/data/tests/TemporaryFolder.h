#pragma once

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <string>

namespace engine {

/// An empty folder for one test, gone afterwards.
class TemporaryFolder final {
public:
    TemporaryFolder() {
        std::string name = std::filesystem::temp_directory_path() / "quillmont-XXXXXX";
        if (!mkdtemp(name.data())) throw std::runtime_error("no temporary folder can be made");
        path_ = name;
    }
    ~TemporaryFolder() { std::filesystem::remove_all(path_); }
    TemporaryFolder(const TemporaryFolder&) = delete;

    /// Returns the file's path.
    std::filesystem::path Write(const std::string& name, const std::string& text) const {
        std::ofstream(path_ / name) << text;
        return path_ / name;
    }
    std::filesystem::path operator/(const std::filesystem::path& name) const { return path_ / name; }
    operator const std::filesystem::path&() const { return path_; }

private:
    std::filesystem::path path_;
};

}  // namespace engine
