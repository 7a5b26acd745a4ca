#include "engine/motion/Tweens.h"

#include <algorithm>

#include "engine/core/World.h"

namespace engine {

Tweens::Tweens(World& world) : clock_(world.clock) {
    world.afterUpdate.Add([this] { Advance(); });
}

Motion& Tweens::Start(std::unique_ptr<Motion> motion) {
    motion->BeginIn(clock_);
    return *motions_.emplace_back(std::move(motion));
}

std::unique_ptr<Motion> Tweens::Take(const Motion* motion) {
    // The newest first: a tween is mostly taken right after it was made.
    const auto place = std::find_if(motions_.rbegin(), motions_.rend(),
                                    [motion](const auto& candidate) { return motion && candidate.get() == motion; });
    return place == motions_.rend() ? nullptr : std::move(*place);
}

void Tweens::EndThoseOf(const Object& object, bool atTheirEnds) {
    // By index: a callback may start more.
    for (std::size_t i = 0, count = motions_.size(); i < count; ++i) {
        Motion* motion = motions_[i].get();
        if (!motion || !motion->Alive()) continue;
        if (motion->Owner().object != object.Life())
            motion->EndPartsOf(object, atTheirEnds);
        else if (atTheirEnds)
            motion->Finish();
        else
            motion->Stop();
    }
}

void Tweens::Advance() {
    for (std::size_t i = 0, count = motions_.size(); i < count; ++i)
        if (Motion* motion = motions_[i].get()) motion->Advance(clock_);
    std::erase_if(motions_, [](const auto& motion) { return !motion || motion->Over(); });
}

Tween StartTween(const TweenOwner& owner, double seconds, Glide::Begin begin) {
    return World::Current().System<Tweens>().Start(std::make_unique<Glide>(owner, seconds, std::move(begin)));
}

void StopTweens(const Object& object) { World::Current().System<Tweens>().EndThoseOf(object, false); }

void FinishTweens(const Object& object) { World::Current().System<Tweens>().EndThoseOf(object, true); }

}  // namespace engine
