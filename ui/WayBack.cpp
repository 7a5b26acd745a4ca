#include "ui/WayBack.h"

#include <ranges>

#include "engine/core/World.h"
#include "engine/show/Graphic.h"
#include "engine/show/Stage.h"
#include "engine/touch/Keys.h"
#include "engine/touch/Touches.h"

namespace ui {
using namespace engine;
namespace {

/// One press does one thing, though the button may bring up the next one.
class WayBack final {
public:
    explicit WayBack(World& world) {
        world.System<Keys>().pressed.Add([this](Key key) {
            if (key == Key::Escape) Press();
        });
    }
    void Add(engine::Button& button) {
        std::erase_if(buttons_, [](const auto& old) { return !old; });
        buttons_.push_back(button);
    }

private:
    void Press() const {
        const auto wanted = std::ranges::find_if(
            buttons_, [](const auto& button) { return button && button->ActiveAndEnabled() && IsInReach(*button); });
        if (wanted != buttons_.end()) (*wanted)->Click();
    }
    std::vector<Ref<engine::Button>> buttons_;
};

}  // namespace

bool IsInReach(const engine::Button& button) {
    auto& stage = button.GetWorld().System<Stage>();
    const Object& object = button.GetObject();
    const Graphic* touched = stage.Touched(stage.ToScreen(object) * object.GetTransform().Bounds().Center());
    const Object* at = touched ? &touched->GetObject() : nullptr;
    while (at && at != &object) at = at->Parent();
    return at && Interactive(object);
}

void PressOnBack(engine::Button& button) { button.GetWorld().System<WayBack>().Add(button); }

}  // namespace ui
