#pragma once

#include <filesystem>
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

namespace tools {

class Texts;

/// The pictures that a course's texts show, drawn into one atlas.
class CoursePictures final {
public:
    static constexpr int kMost = 10;  // in one answer

    /// How wide they are drawn, in pixels on a screen of 1080.
    struct Widths {
        int alone, amongOthers;
    };

    CoursePictures(std::string atlas, std::filesystem::path drawings, const Texts& texts);

    /// "duck*3 not duck cat", beside a text, are three answers, of three, one and one pictures.
    std::vector<nlohmann::ordered_json> Read(const std::string& key, Widths widths);
    /// The atlas as the build draws it.
    std::string List() const;

private:
    std::string NamePicture(const std::string& name) const;

    const std::string atlas_;
    const std::filesystem::path drawings_;
    const Texts& texts_;
    std::map<std::string, int> widths_;  // by picture
};

}  // namespace tools
