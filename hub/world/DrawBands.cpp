#include "hub/world/DrawBands.h"

#include <cmath>

namespace hub {

DrawBands DrawBands::ForScenery(float top, float bottom, int count) {
    return {top, count == 0 ? 0 : int(std::floor((top - bottom) * 100)) / count};
}

DrawBands DrawBands::ForMovers(float top, float bottom, int count) {
    return {top, count == 0 ? 0 : int(std::nearbyint(double(top - bottom) * 100)) / count};
}

int DrawBands::At(float y) const { return height == 0 ? 0 : int(std::floor((top - y) * 100)) / height; }

}  // namespace hub
