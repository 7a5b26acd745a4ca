#pragma once

#include <vector>

#include "backend/records/ProgressData.h"

namespace backend {

class StatsManager;

/// For each subject the last of the lessons that the child has passed without a gap; lesson 0 before the first.
std::vector<ProgressData> GetLessonProgressFromStats(const StatsManager& stats);

}  // namespace backend
