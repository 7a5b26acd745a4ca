#pragma once

#include <filesystem>

namespace engine {

class World;

/// The folder for what pages of the web keep on this device, such as stories that a child has made.
std::filesystem::path PageMemory(World& world);

/// Whoever opens a page from now on is new to it.
void ForgetPages(World& world);

}  // namespace engine
