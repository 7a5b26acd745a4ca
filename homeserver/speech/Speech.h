#pragma once

#include <string>

namespace homeserver {

class Content;

/// Reads a text aloud and returns an MP3 file, which is empty when there is nothing to say. One friendly voice speaks
/// English ("en-US") and Hebrew ("he-IL"); it refuses other languages. Takes about a twentieth of the time that the
/// speech lasts.
std::string Speak(const std::string& text, const std::string& language, const Content& content);

}  // namespace homeserver
