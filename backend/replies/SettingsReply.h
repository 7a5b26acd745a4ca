#pragma once

#include <string>

namespace backend::DataConverter {

/// Fills the app's global settings. What the reply leaves out stays as it is; so does what it did fill before a value
/// that can't be read. False then, and the event that settings have come isn't raised.
bool JsonDictToGlobalSettings(const std::string& reply);

}  // namespace backend::DataConverter
