#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>

#include "tools/levels/NumberLevel.h"

/// make_number_levels <folder of maps> <folder of levels>
int main(int count, char** arguments) {
    if (count != 3) return std::cerr << "usage: make_number_levels MAPS LEVELS\n", 2;
    const std::filesystem::path to = arguments[2];
    std::filesystem::create_directories(to);
    for (const auto& file : std::filesystem::directory_iterator(arguments[1])) {
        if (file.path().extension() != ".map") continue;
        std::ifstream in(file.path());
        const std::string map{std::istreambuf_iterator<char>(in), {}};
        try {
            std::ofstream out(to / file.path().stem().concat(".json"));
            if (!(out << levels::MakeNumberLevel(map) << std::flush)) throw levels::LevelError("can't be written");
        } catch (const levels::LevelError& error) {
            return std::cerr << file.path().string() << ": " << error.what() << "\n", 1;
        }
    }
}
