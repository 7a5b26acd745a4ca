#pragma once

#include <gtest/gtest.h>

#include "engine/core/tests/LogLines.h"

namespace foundation {

using engine::LogLines;
using Lines = std::vector<std::string>;

}  // namespace foundation
