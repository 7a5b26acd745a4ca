#pragma once

#include <functional>
#include <vector>

#include "engine/core/Component.h"
#include "engine/touch/Handlers.h"

namespace EscapeRoom {

/// Something that is carried. It follows the finger that pulls it, and goes back to its place when it isn't wanted.
class CarriedItem final : public engine::Component, public engine::DragHandler, public engine::ClickHandler {
public:
    std::function<void()> onTouch;
    std::function<void(engine::Vec2 point)> onDrop;  // on the screen

private:
    void OnClick(const engine::Touch&) override { onTouch(); }
    void OnDragBegin(const engine::Touch& touch) override;
    void OnDrag(const engine::Touch& touch) override;
    void OnDragEnd(const engine::Touch& touch) override;

    int finger_ = -1;
};

/// What was found, at the lower edge. It has more places than a child can ever fill.
class ItemBar final : public engine::Component {
public:
    static constexpr int kPlaces = 8;

    std::vector<engine::Ref<engine::Object>> places;
    std::function<void(int item)> onTouch;
    std::function<void(int item, engine::Vec2 point)> onDrop;

    struct Item {
        int thing;
        std::string name;
    };
    void Show(const std::vector<Item>& items);
};

ItemBar& AddItemBar(engine::Object& page);

}  // namespace EscapeRoom
