#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

namespace engine {
class Picture;
}

namespace english {

/// The host of the English games, who writes with her tail. Her poses are the pictures of content/english/cat/.
class Cat final : public engine::Component {
public:
    engine::Ref<engine::Picture> look;

    void Set(const std::string& pose);
    /// For a moment.
    void React(const std::string& pose);

private:
    void OnEnable() override;
    void OnDisable() override { breath_.Stop(); }
    void Show(const std::string& pose);
    engine::Routine<> ShowFor(std::string pose, double seconds);

    std::string pose_;
    engine::RoutineId reaction_ = 0;
    engine::Tween breath_, hop_;
};

/// Her place is where her feet stand. `height` reaches to the tips of her ears.
Cat& AddCat(engine::Object& parent, const std::string& pose, engine::Vec2 feet, float height);

}  // namespace english
