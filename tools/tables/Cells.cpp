#include "tools/tables/Cells.h"

#include <fstream>
#include <sstream>

namespace tools {
namespace {

std::string Trim(const std::string& text) {
    const auto first = text.find_first_not_of(" \t\r");
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

}  // namespace

std::vector<CellRow> ReadCells(const std::filesystem::path& file) {
    std::ifstream lines(file);
    if (!lines) Place{file}.Fail("the table cannot be read");
    std::vector<CellRow> rows;
    Place place{file};
    for (std::string line; std::getline(lines, line);) {
        ++place.line;
        if (Trim(line).empty() || line[0] == '#') continue;
        CellRow& row = rows.emplace_back(CellRow{place, {}});
        std::istringstream rest(line);
        for (std::string cell; std::getline(rest, cell, '|');) row.cells.push_back(Trim(cell));
    }
    return rows;
}

}  // namespace tools
