#pragma once

#include <string>

#include "engine/draw/Sprite.h"

namespace backend {

/// A few kind words from a parent to a child.
struct ChildMessage {
    static constexpr char kTypeName[] = "backend::ChildMessage";

    int id = 0;
    std::string created;  // as the server writes it
    std::string toChild;  // its uuid
    std::string fromParent;
    std::string parentMessage, parentEmoji;
    bool messageRead = false;
};

/// A picture that messages may carry.
struct MessageEmoji {
    static constexpr char kTypeName[] = "backend::MessageEmoji";

    int id = 0;
    std::string name;  // such as "/12.png"
    bool active = false;
    std::string icon_url;

    bool confirmed = false;  // the picture is on this device
    engine::Sprite sprite;   // once it is loaded
};

}  // namespace backend
