#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <string>

namespace tools {

/// An empty folder for one test, gone afterwards.
class TemporaryFolder final {
public:
    TemporaryFolder() {
        std::string name = testing::TempDir() + "/quillmont-XXXXXX";
        if (!mkdtemp(name.data())) throw std::runtime_error("no temporary folder can be made");
        path_ = name;
    }
    ~TemporaryFolder() { remove_all(path_); }
    TemporaryFolder(const TemporaryFolder&) = delete;

    std::filesystem::path Write(const std::string& name, const std::string& text) const {
        std::ofstream(path_ / name) << text;
        return path_ / name;
    }
    const std::filesystem::path& Path() const { return path_; }

private:
    std::filesystem::path path_;
};

}  // namespace tools
