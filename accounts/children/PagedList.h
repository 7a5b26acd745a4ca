#pragma once

#include <functional>
#include <vector>

#include "engine/core/Component.h"
#include "engine/touch/Handlers.h"

namespace engine {
class Button;
class Object;
}  // namespace engine
namespace ui {
class PageDots;
}

namespace accounts {

/// More things than a screen holds, six on each page. One leafs with the arrows or by swiping.
class PagedList final : public engine::Component, public engine::DragHandler {
public:
    engine::Ref<engine::Object> content, dotsPlace;
    engine::Ref<engine::Button> back, next;

    /// Begins anew with the first page. `add` puts one thing below the page that it gets.
    void Fill(int count, const std::function<void(engine::Object& page, int index)>& add);
    void TurnTo(int page);

private:
    void OnCreate() override;
    void OnDragEnd(const engine::Touch& touch) override;
    void ShowPage(int page);

    std::vector<engine::Ref<engine::Object>> pages_;
    engine::Ref<ui::PageDots> dots_;  // none for a single page
    int page_ = 0;
};

/// Hidden at first.
PagedList& AddPagedList(engine::Object& parent, const std::string& name);

}  // namespace accounts
