#pragma once

#include <chrono>
#include <optional>
#include <string>

#include "backend/records/tree_data.h"
#include "engine/data/JsonForward.h"

namespace backend::DataConverter {

tree_data DeserializeCRCdata(const engine::Json& reply);

/// "2024-07-22 10:30:00"; the seconds don't count. None, and a warning, for anything else.
std::optional<std::chrono::sys_seconds> StringToDate(const std::string& text);

}  // namespace backend::DataConverter
