#include "tools/tables/Cells.h"

#include <fstream>
#include <sstream>

#include "engine/data/Text.h"

namespace tools {
std::vector<CellRow> ReadCells(const std::filesystem::path& file) {
    std::ifstream lines(file);
    if (!lines) Place{file}.Fail("the table cannot be read");
    std::vector<CellRow> rows;
    Place place{file};
    for (std::string line; std::getline(lines, line);) {
        ++place.line;
        if (engine::Trim(line).empty() || line[0] == '#') continue;
        CellRow& row = rows.emplace_back(CellRow{place, {}});
        std::istringstream rest(line);
        for (std::string cell; std::getline(rest, cell, '|');) row.cells.push_back(engine::Trim(cell));
    }
    return rows;
}

}  // namespace tools
