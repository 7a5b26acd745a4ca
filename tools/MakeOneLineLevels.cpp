// Makes the lawns of the one-line puzzle, each with a path over all of it:
//
//     make_one_line_levels content/Data/OneLine
//
// The same lawns come out every time. Within a pack they grow, and no two are alike, mirrored or turned.
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <set>

#include "engine/core/Random.h"
#include "games/pipes_oneline/oneline/GameManager.h"
#include "games/pipes_oneline/oneline/levels/Likeness.h"

namespace {
using engine::Random;
using namespace OneLine;

/// A part of a pack: so many lawns of one size, each with some things on it. The very first lawn comes before them.
struct Bed {
    int levels, width, height, fewestThings, mostThings;
};

const std::vector<Bed>& BedsOf(PackType pack) {
    static const std::vector<Bed> beds[]{{{1, 3, 2, 0, 0},
                                          {6, 3, 3, 0, 2},
                                          {10, 4, 3, 0, 3},
                                          {20, 4, 4, 1, 4},
                                          {20, 5, 3, 1, 3},
                                          {20, 5, 4, 2, 5},
                                          {21, 5, 5, 2, 6}},
                                         {{20, 5, 4, 1, 4}, {35, 5, 5, 2, 6}, {25, 6, 4, 2, 6}, {20, 6, 5, 3, 7}},
                                         {{15, 6, 5, 2, 7}, {20, 6, 6, 3, 8}, {15, 7, 5, 3, 8}},
                                         {{11, 7, 5, 2, 6}, {20, 7, 6, 3, 9}, {20, 7, 7, 3, 10}}};
    return beds[std::size_t(pack)];
}

/// Looks for a way from the path's end over everything that is still free.
class Walker final {
public:
    Walker(Level& level, std::vector<bool> free, Random& random)
        : level_(level), free_(std::move(free)), left_(std::ranges::count(free_, true)), random_(random) {}

    bool GoOn() {
        if (left_ == 0) return true;
        if (++tries_ > kPatience) return false;
        std::vector<std::pair<int, int>> next;  // by the ways on from there, the fewest first
        for (const int cell : FreeNeighbours(level_.path.back()))
            next.emplace_back(int(FreeNeighbours(cell).size()) * 4 + random_.Whole(0, 6), cell);
        std::ranges::sort(next);
        for (const auto& [ways, cell] : next) {
            free_[std::size_t(cell)] = false, --left_;
            level_.path.push_back(cell);
            if (GoOn()) return true;
            level_.path.pop_back();
            free_[std::size_t(cell)] = true, ++left_;
        }
        return false;
    }

private:
    std::vector<int> FreeNeighbours(int cell) const {
        std::vector<int> cells;
        for (const int next : {cell - level_.width, cell - 1, cell + 1, cell + level_.width})
            if (next >= 0 && next < int(free_.size()) && free_[std::size_t(next)] && level_.AreNeighbours(cell, next))
                cells.push_back(next);
        return cells;
    }

    static constexpr int kPatience = 20000;
    Level& level_;
    std::vector<bool> free_;
    std::ptrdiff_t left_;
    int tries_ = 0;
    Random& random_;
};

Level MakeLevel(const Bed& bed, Random& random) {
    const int cells = bed.width * bed.height;
    while (true) {
        Level level{bed.width, bed.height, {}};
        std::vector<bool> free(std::size_t(cells), true);
        for (int things = random.Whole(bed.fewestThings, bed.mostThings + 1); things > 0; --things)
            free[std::size_t(random.Whole(0, cells))] = false;
        const int start = random.Whole(0, cells);
        if (!free[std::size_t(start)]) continue;
        free[std::size_t(start)] = false;
        level.path = {start};
        if (Walker(level, free, random).GoOn()) return level;
    }
}

std::vector<Level> MakePack(PackType pack) {
    Random random(std::uint64_t(pack) + 1);
    std::vector<Level> levels;
    std::set<std::vector<int>> known;
    if (pack == PackType::Beginner) {
        levels.push_back({3, 2, {0, 1, 2, 5, 4, 3}});  // the first of all: there and back
        known.insert(LikenessOf(levels.back()));
    }
    for (const Bed& bed : BedsOf(pack))
        for (int made = 0; made < bed.levels;) {
            Level level = MakeLevel(bed, random);
            if (!known.insert(LikenessOf(level)).second) continue;
            levels.push_back(std::move(level));
            ++made;
        }
    return levels;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 2) return std::cerr << "make_one_line_levels FOLDER\n", 1;
    for (const PackType pack : kPacks) {
        const auto folder = std::filesystem::path(arguments[1]) / NameOf(pack);
        std::filesystem::create_directories(folder);
        int number = 0;
        for (const Level& level : MakePack(pack)) {
            std::ofstream file(folder / ("Level_" + std::to_string(++number) + ".txt"));
            if (!(file << WriteLevel(level) << '\n')) return std::cerr << "can't write to " << folder << "\n", 1;
        }
        if (number != LevelsCount(pack)) return std::cerr << "the pack has another size\n", 1;
    }
}
