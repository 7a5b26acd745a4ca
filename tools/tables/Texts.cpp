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
    bool hasHeader = false;
    for (std::string line; std::getline(lines, line);) {
        ++place.line;
        if (Trim(line).empty() || line[0] == '#') continue;
        if (hasHeader)
            Add(place, Cells(line));
        else
            SetLanguages(place, Cells(line));
        hasHeader = true;
    }
}

void Texts::SetLanguages(const Place& place, std::vector<std::string> header) {
    if (header.size() < 2 || header[0] != "key") place.Fail("expected the languages, such as: key | US_en | IL_iw");
    header.erase(header.begin());
    if (languages_.empty()) languages_ = header;
    if (header != languages_) place.Fail("the languages are others than in the files before");
}

void Texts::Add(const Place& place, std::vector<std::string> cells) {
    const std::string key = cells[0];
    if (key.empty() || key.find_first_of(" ,:\"") != key.npos) place.Fail("\"" + key + "\" is no key");
    cells.erase(cells.begin());
    if (cells.size() != languages_.size() || std::ranges::count(cells, ""))
        place.Fail("\"" + key + "\" needs one text for each language");
    // The app reads the first line of its table, which begins with "key", as a text too.
    if (key == "key" || !lines_.emplace(key, std::move(cells)).second) place.Fail("\"" + key + "\" is there twice");
}

void Texts::Expect(const std::string& key, const Place& user) const {
    if (!lines_.contains(key)) user.Fail("there is no text \"" + key + "\" in content/texts");
}

std::string Texts::Csv(const std::string& language) const {
    const auto column = std::ranges::find(languages_, language) - languages_.begin();
    std::string csv = "key,," + language + "\n";
    for (const auto& [key, texts] : lines_) csv += key + ",," + Escape(texts.at(std::size_t(column))) + "\n";
    return csv;
}

}  // namespace tools
