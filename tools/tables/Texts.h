#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "tools/tables/Place.h"

namespace tools {

/// All texts of the app, each with its key and in every language:
///
///     key              | US_en  | IL_iw
///     Space.MoonWalk   | ...    | ...
///
/// A text that is missing in one language is a mistake.
class Texts final {
public:
    /// Reads every .table file below the folder.
    explicit Texts(const std::filesystem::path& folder);

    /// Fails with the place that names a text which does not exist.
    void Expect(const std::string& key, const Place& user) const;

    const std::vector<std::string>& Languages() const { return languages_; }

    /// The table of one language as the app reads it: lines of key, nothing and text.
    std::string Csv(const std::string& language) const;

private:
    void Read(const std::filesystem::path& file);
    void SetLanguages(const Place& place, std::vector<std::string> header);
    void Add(const Place& place, std::vector<std::string> cells);

    std::vector<std::string> languages_;
    std::map<std::string, std::vector<std::string>> lines_;  // by key; one text for each language
};

}  // namespace tools
