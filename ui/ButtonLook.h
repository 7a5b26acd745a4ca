#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/layout/Line.h"
#include "engine/widgets/Button.h"
#include "ui/Look.h"

namespace ui {

/// Shows the button beside it as raised, pushed down or locked, and sounds when it is clicked.
class ButtonLook final : public engine::Component {
public:
    engine::Ref<Slab> face;
    engine::Ref<engine::Column> content;              // sinks with the face
    std::vector<engine::Ref<engine::Graphic>> signs;  // take the tone's ink
    std::string sound;
    float lip = 14, radius = 64;

    void SetTone(const Tone& tone);

private:
    void OnCreate() override;
    void Show();

    Tone tone_ = tone::main;
};

}  // namespace ui
