#include "homeserver/http/Trouble.h"

#include <map>
#include <sstream>
#include <stdexcept>

namespace homeserver {
namespace {

const std::map<std::string, Trouble::Kind> kinds = {
    {"no-answer", Trouble::Kind::NoAnswer},
    {"hang-up", Trouble::Kind::HangUp},
    {"slow", Trouble::Kind::Slow},
    {"cut-reply", Trouble::Kind::CutReply},
    {"server-error", Trouble::Kind::ServerError},
    {"refused-token", Trouble::Kind::RefusedToken},
    {"update-required", Trouble::Kind::UpdateRequired},
    {"garbled", Trouble::Kind::Garbled},
};

}  // namespace

Trouble Trouble::Parse(const std::string& line) {
    std::istringstream words(line);
    std::string word;
    words >> word;
    const auto kind = kinds.find(word);
    if (kind == kinds.end()) throw std::invalid_argument("There is no trouble called \"" + word + "\".");

    Trouble trouble{.kind = kind->second};
    const std::map<std::string, int*> numbers = {{"times", &trouble.times},
                                                 {"delay", &trouble.delay},
                                                 {"rate", &trouble.bytesPerSecond},
                                                 {"after", &trouble.after}};
    while (words >> word) {
        const auto equals = word.find('=');
        const auto name = word.substr(0, equals);
        const auto value = equals == std::string::npos ? "" : word.substr(equals + 1);
        if (name == "path") {
            trouble.path = value;
        } else if (const auto number = numbers.find(name); number != numbers.end()) {
            *number->second = std::stoi(value);
        } else {
            throw std::invalid_argument("A trouble knows no \"" + word + "\".");
        }
    }
    return trouble;
}

}  // namespace homeserver
