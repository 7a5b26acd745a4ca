#pragma once

#include <string>

#include "engine/core/Component.h"

namespace foundation {

/// Ways out of the app, for the buttons of any screen.
class LinksController final : public engine::Component {
public:
    static constexpr char kPrivacyPolicy[] = "https://quillmont.example/privacy";  // where the backend names no other

    void OnOpenLinkClick(const std::string& url);
    /// The app's own page in the store.
    void OnOpenMarket();
    void OnOpenPrivacyPolicy();
};

}  // namespace foundation
