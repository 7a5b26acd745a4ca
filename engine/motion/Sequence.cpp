#include "engine/motion/Sequence.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/motion/Timeline.h"
#include "engine/motion/Tweens.h"

namespace engine {

Sequence::Sequence(const TweenOwner& owner)
    : Tween(World::Current().System<Tweens>().Start(std::make_unique<Timeline>(owner))) {}

Timeline* Sequence::Line() const { return static_cast<Timeline*>(motion_.Get()); }

Sequence& Sequence::Append(const Tween& tween) { return Insert(Line() ? Line()->Length() : 0, tween); }

Sequence& Sequence::Join(const Tween& tween) { return Insert(lastStart_, tween); }

Sequence& Sequence::Insert(double at, const Tween& tween) {
    std::unique_ptr<Motion> part = World::Current().System<Tweens>().Take(tween.motion_.Get());
    if (!part || !Line()) {
        LogWarning("A tween that is over, or already in a sequence, was to be put into a sequence.");
        return *this;
    }
    Line()->Add(at, std::move(part));
    lastStart_ = at;
    return *this;
}

Sequence& Sequence::Wait(double seconds) {
    if (!Line()) return *this;
    lastStart_ = Line()->Length();
    Line()->Extend(lastStart_ + seconds);
    return *this;
}

Sequence& Sequence::Call(std::function<void()> function) {
    return CallAt(Line() ? Line()->Length() : 0, std::move(function));
}

Sequence& Sequence::CallAt(double at, std::function<void()> function) {
    if (!Line()) return *this;
    Line()->Call(at, std::move(function));
    lastStart_ = at;
    return *this;
}

}  // namespace engine
