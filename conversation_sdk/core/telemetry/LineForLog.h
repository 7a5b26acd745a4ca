#pragma once

#include <string>
#include <string_view>

namespace kivo {

/// What every log may hold of a line that is sent or received: its type and length, such as "audio, 812 bytes".
std::string Outline(std::string_view line);
std::string Outline(const std::string& type, std::size_t length);
/// The line itself, for the debug level; only the outline of sound, pictures and lines without a type.
std::string LineForLog(std::string_view line);

}  // namespace kivo
