#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/math/Geometry.h"

namespace engine {
class Picture;
}
namespace ui {
class Slab;
}

namespace avatar {

/// A tile or a dot of colour that can be chosen. A tap on the chosen one does nothing.
class AvatarEditorOption final : public engine::Component {
public:
    engine::Ref<ui::Slab> face;
    engine::Ref<engine::Picture> icon;
    engine::SceneSignal<> OnOptionSelect;

    void SetChosen(bool chosen);
    bool Chosen() const { return chosen_; }
    void SetIcon(const std::string& picture);
    void SetColor(const engine::Color& color);

private:
    void OnCreate() override;
    void Show();

    bool chosen_ = false;
    engine::Color color_;  // of a dot
};

AvatarEditorOption& AddOptionTile(engine::Object& parent, engine::Vec2 size);
AvatarEditorOption& AddColorDot(engine::Object& parent);

}  // namespace avatar
