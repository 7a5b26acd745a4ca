#pragma once

#include <vector>

namespace tools {

struct Size {
    int width = 0, height = 0;
};

/// Where each of many rectangles lies on a page of as little area as can be found.
struct Packing {
    struct Corner {
        int x = 0, y = 0;
    };
    Size page;
    std::vector<Corner> corners;  // in the order of the sizes given; empty when they don't fit
};

/// No side of the page gets longer than `longestSide`.
Packing Pack(const std::vector<Size>& sizes, int longestSide);

}  // namespace tools
