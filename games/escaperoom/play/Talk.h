#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Component.h"

namespace engine {
class Label;
class Picture;
}  // namespace engine
namespace ui {
class Popup;
}

namespace EscapeRoom {

/// What is said at the beginning and at the end, line by line. A button goes on.
class Talk final : public engine::Component {
public:
    engine::Ref<ui::Popup> popup;
    engine::Ref<engine::Picture> speaker;
    engine::Ref<engine::Label> line;

    /// The texts are `key`.1, .2 and so on, one for each speaker.
    void Begin(const std::string& key, std::vector<std::string> speakers, std::function<void()> then);
    void GoOn();

private:
    void Show();

    std::string key_;
    std::vector<std::string> speakers_;
    std::size_t next_ = 0;
    std::function<void()> then_;
};

Talk& AddTalk(engine::Object& page);

}  // namespace EscapeRoom
