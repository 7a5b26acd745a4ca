#include "engine/motion/Clip.h"

#include "engine/core/Object.h"
#include "engine/show/Graphic.h"
#include "engine/show/Group.h"

namespace engine {

Clip& Clip::Position(std::string target, std::vector<Keyframe<Vec2>> keys) {
    return Value<Vec2>(std::move(target), std::move(keys),
                       [](Object& object, Vec2 value) { object.GetTransform().SetPosition(value); });
}

Clip& Clip::Scale(std::string target, std::vector<Keyframe<float>> keys) {
    return Value<float>(std::move(target), std::move(keys),
                        [](Object& object, float value) { object.GetTransform().SetScale(value); });
}

Clip& Clip::Stretch(std::string target, std::vector<Keyframe<Vec2>> keys) {
    return Value<Vec2>(std::move(target), std::move(keys),
                       [](Object& object, Vec2 value) { object.GetTransform().SetScale(value); });
}

Clip& Clip::Rotation(std::string target, std::vector<Keyframe<float>> keys) {
    return Value<float>(std::move(target), std::move(keys),
                        [](Object& object, float value) { object.GetTransform().SetRotation(value); });
}

Clip& Clip::Alpha(std::string target, std::vector<Keyframe<float>> keys) {
    return Add(std::move(target), [keys = std::move(keys)](Object& object) -> Show {
        if (Group* group = object.Get<Group>()) return [=](double time) { group->SetAlpha(ValueAt(keys, time)); };
        if (Graphic* graphic = object.Get<Graphic>())
            return [=](double time) { graphic->SetAlpha(ValueAt(keys, time)); };
        return {};
    });
}

Clip& Clip::Add(std::string target, std::function<Show(Object&)> bind) {
    tracks_.push_back({std::move(target), std::move(bind)});
    return *this;
}

Clip& Clip::Call(double time, std::function<void()> function) {
    moments_.push_back({time, std::move(function)});
    return *this;
}

}  // namespace engine
