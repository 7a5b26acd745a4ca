#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace ui {

/// Where the kit gets its texts from: world.System<Texts>(). Whoever loads the languages fills this in.
class Texts final {
public:
    explicit Texts(engine::World&) {}

    using Translate = std::function<std::string(const std::string& key)>;
    void SetLanguage(Translate translate, bool rightToLeft);

    /// The key itself where there is no text, so that the gap is seen.
    std::string Get(const std::string& key) const { return translate_ ? translate_(key) : key; }
    bool RightToLeft() const { return rightToLeft_; }
    engine::Signal<> onChange;

private:
    Translate translate_;
    bool rightToLeft_ = false;
};

/// Keeps the label beside it in the person's language.
class TranslatedText final : public engine::Component {
public:
    void SetKey(std::string key);

private:
    void OnCreate() override;
    void Show();

    std::string key_;
};

/// Turns everything below its object round when the language is read from right to left.
class FollowsReading final : public engine::Component {
private:
    void OnCreate() override;
    void Show();
};

}  // namespace ui
