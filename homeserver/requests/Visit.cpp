#include "homeserver/requests/Visit.h"

#include <charconv>

#include "homeserver/http/Refusal.h"

namespace homeserver {

Child Visit::OwnChild(const std::string& uuid) const {
    auto child = store.children.Find(parent.id, uuid);
    if (!child) throw Refusal{404, "No such child in this family."};
    return *std::move(child);
}

int ReadNumber(const std::string& text, int least, int most) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number < least || number > most)
        throw Refusal{400, "A number is missing or out of bounds."};
    return number;
}

const std::string& Short(const std::string& text, std::size_t longest) {
    if (text.size() > longest) throw Refusal{413, "Too long."};
    return text;
}

}  // namespace homeserver
