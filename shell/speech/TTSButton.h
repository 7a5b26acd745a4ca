#pragma once

#include "engine/core/Component.h"

namespace engine {
class Label;
class Toggle;
}  // namespace engine

namespace shell {

/// Makes the Toggle beside it read a text aloud: on while it reads. Is only there where the settings allow it.
class TTSButton final : public engine::Component {
public:
    engine::Ref<engine::Label> input;

private:
    void OnStart() override;
    void OnDisable() override;
    void OnToggle(bool on);

    engine::Ref<engine::Toggle> toggle_;
    bool isReading_ = false;
};

/// A round button for a text.
engine::Toggle& AddTTSButton(engine::Object& parent, engine::Label& text);

}  // namespace shell
