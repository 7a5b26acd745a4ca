#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>

#include "tools/tables/Build.h"

int main(int count, char** arguments) try {
    if (count != 3) {
        std::fprintf(stderr,
                     "Makes the curriculum, the rewards and the language tables that the app reads.\n"
                     "usage: make_tables <project folder> <out folder>\n");
        return 2;
    }
    const std::filesystem::path out = arguments[2];
    for (const auto& [name, bytes] : tools::BuildTables(arguments[1])) {
        create_directories((out / name).parent_path());
        std::ofstream file(out / name, std::ios::binary);
        if (!file.write(bytes.data(), std::streamsize(bytes.size())).flush())
            throw std::runtime_error((out / name).string() + " cannot be written");
    }
} catch (const std::exception& mistake) {
    std::fprintf(stderr, "%s\n", mistake.what());
    return 1;
}
