#include "games/grid3d/level/LevelData.h"

#include <algorithm>
#include <charconv>
#include <sstream>
#include <stdexcept>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "foundation/log/Logger.h"

namespace grid3d {
namespace {

constexpr char kVersionMark[] = "[Version";

GridStepDataTypeInfo ReadCell(const std::string& word) {
    int code = 0;
    const char* end = word.data() + word.size();
    const auto read = std::from_chars(word.data(), end, code);
    if (read.ec != std::errc() || read.ptr != end || code < 0 || code > 999'999'999)
        throw std::runtime_error("\"" + word + "\" is no cell");
    return GridStepDataTypeInfo::FromStepCode(code);
}

std::vector<GridStepDataTypeInfo> ReadRow(const std::string& line) {
    std::vector<GridStepDataTypeInfo> row;
    std::istringstream words(line);
    for (std::string word; words >> word;) row.push_back(ReadCell(word));
    return row;
}

LevelData ReadMatrix(const std::string& text) {
    std::vector<std::vector<GridStepDataTypeInfo>> rows;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);)
        if (auto row = ReadRow(line); !row.empty()) rows.push_back(std::move(row));
    if (rows.empty()) throw std::runtime_error("there are no cells");

    LevelData level{.width = int(rows[0].size()), .height = int(rows.size())};
    for (const auto& row : rows)
        if (int(row.size()) < level.width) throw std::runtime_error("a row is shorter than the first one");
    for (int x = 0; x < level.width; ++x)
        for (int y = 0; y < level.height; ++y) level.cells.push_back(rows[level.height - 1 - y][level.width - 1 - x]);
    if (std::ranges::count_if(level.cells, &GridStepDataTypeInfo::HasRobot) != 1)
        throw std::runtime_error("a board needs exactly one robot");
    return level;
}

/// "[Version 1.0.1]", with or without the space.
void CheckVersion(const std::string& line) {
    std::istringstream rest(line.substr(sizeof kVersionMark - 1));
    int major = 0, minor = 0, patch = 0;
    char dot1 = 0, dot2 = 0, end = 0;
    rest >> major >> dot1 >> minor >> dot2 >> patch >> end;
    if (!rest || dot1 != '.' || dot2 != '.' || end != ']' || major != 1 || minor != 0 || patch != 1)
        throw std::runtime_error("this version can't be read: " + line);
}

LevelData ReadVersioned(const std::string& text) {
    const auto lineEnd = std::min(text.find('\n'), text.size());
    CheckVersion(text.substr(0, lineEnd));
    const auto json = engine::ParseJson(std::string_view(text).substr(lineEnd));
    if (!json || !json->is_object()) throw std::runtime_error("there is no JSON below the version");
    try {
        LevelData level = ReadMatrix(json->at("lvlMatrixData").get<std::string>());
        const Cell selected{json->value("gridPosSelectedX", -1), json->value("gridPosSelectedY", -1)};
        if (selected.x >= 0 && selected.y >= 0 && selected.x < level.width && selected.y < level.height)
            level.PositionToSelect = selected;
        return level;
    } catch (const engine::Json::exception& error) {
        throw std::runtime_error(error.what());
    }
}

}  // namespace

std::optional<LevelData> LevelData::Load(engine::World& world, const std::string& path) {
    const auto file = world.System<engine::Folders>().content / (path + ".txt");
    const auto text = world.System<engine::Files>().Read(file);
    try {
        if (!text) throw std::runtime_error("the file is missing");
        LevelData level = ReadLevel(*text);
        level.name = file.stem().string();
        return level;
    } catch (const std::runtime_error& error) {
        foundation::Logger::LogError("grid3d::LevelData", path + ": " + error.what());
        return {};
    }
}

LevelData ReadLevel(const std::string& text) {
    return text.starts_with(kVersionMark) ? ReadVersioned(text) : ReadMatrix(text);
}

}  // namespace grid3d
