#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace engine {
class Button;
}

namespace ui {

class PageDots;
class Popup;

/// A popup with several pages, to show what the app has in it.
class WhatsInItPopUpScript final : public engine::Component {
public:
    /// The next opening screen shows it for sure. Set when a parent logs out.
    static inline bool ShowImmediate = false;

    engine::SceneSignal<> OnExit;
    engine::Ref<Popup> popup;
    engine::Ref<engine::Button> exitButton, next, previous;
    std::vector<engine::Ref<engine::Object>> pages;
    engine::Ref<PageDots> dots;

    /// From the first page on.
    void Show();
    void Hide();
    void NextPage() { TurnTo(currentPage_ + 1); }
    void PreviousPage() { TurnTo(currentPage_ - 1); }
    int CurrentPage() const { return currentPage_; }

private:
    void OnCreate() override;
    void TurnTo(int page);

    int currentPage_ = 0;
};

struct PagedPopupOptions {
    struct Page {
        std::string picture, title, text;  // the last two are keys of the language tables
    };
    std::string name = "Introduction";
    std::vector<Page> pages;
};
WhatsInItPopUpScript& MakePagedPopup(engine::Object& page, const PagedPopupOptions& options);

}  // namespace ui
