#include "tools/tables/Texts.h"

#include <algorithm>
#include <fstream>
#include <sstream>

namespace tools {
namespace {

std::string Trim(const std::string& text) {
    const auto first = text.find_first_not_of(" \t\r");
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

std::vector<std::string> Cells(const std::string& line) {
    std::istringstream rest(line);
    std::vector<std::string> cells;
    for (std::string cell; std::getline(rest, cell, '|');) cells.push_back(Trim(cell));
    return cells;
}

/// In a language table a comma always ends the cell, and a quotation mark vanishes.
std::string Escape(const std::string& text) {
    std::string escaped;
    for (const char letter : text) {
        if (letter == ',')
            escaped += "&coma;";
        else if (letter == '"')
            escaped += "&quote;";
        else
            escaped += letter;
    }
    return escaped;
}

}  // namespace

Texts::Texts(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".table") files.push_back(entry.path());
    std::ranges::sort(files);  // so that the same mistake is always told first
    for (const auto& file : files) Read(file);
}

void Texts::Read(const std::filesystem::path& file) {
    std::ifstream lines(file);
    if (!lines) Place{file}.Fail("the texts cannot be read");
    Place place{file};
    bool hasHeader = false, hasPictures = false;
    for (std::string line; std::getline(lines, line);) {
        ++place.line;
        if (Trim(line).empty() || line[0] == '#') continue;
        std::vector<std::string> cells = Cells(line);
        const std::string key = cells[0];
        cells.erase(cells.begin());
        std::string pictures;
        if (!hasHeader) hasPictures = key == "key" && !cells.empty() && cells[0] == "picture";
        if (hasPictures && !cells.empty()) {
            pictures = cells[0];
            cells.erase(cells.begin());
        }
        if (hasHeader)
            Add(place, key, {place, pictures, std::move(cells)});
        else
            SetLanguages(place, key, cells);
        hasHeader = true;
    }
}

void Texts::SetLanguages(const Place& place, const std::string& key, const std::vector<std::string>& languages) {
    if (key != "key" || languages.empty()) place.Fail("expected the languages, such as: key | US_en | IL_iw");
    if (languages_.empty()) languages_ = languages;
    if (languages != languages_) place.Fail("the languages are others than in the files before");
}

void Texts::Add(const Place& place, const std::string& key, Line line) {
    if (key.empty() || key.find_first_of(" ,:\"") != key.npos) place.Fail("\"" + key + "\" is no key");
    if (line.texts.size() != languages_.size() || std::ranges::count(line.texts, ""))
        place.Fail("\"" + key + "\" needs one text for each language");
    // The app reads the first line of its table, which begins with "key", as a text too.
    if (key == "key" || !lines_.emplace(key, std::move(line)).second) place.Fail("\"" + key + "\" is there twice");
}

void Texts::Expect(const std::string& key, const Place& user) const {
    if (!lines_.contains(key)) user.Fail("there is no text \"" + key + "\" in content/texts");
}

std::string Texts::Csv(const std::string& language) const {
    const auto column = std::ranges::find(languages_, language) - languages_.begin();
    std::string csv = "key,," + language + "\n";
    for (const auto& [key, line] : lines_) csv += key + ",," + Escape(line.texts.at(std::size_t(column))) + "\n";
    return csv;
}

}  // namespace tools
