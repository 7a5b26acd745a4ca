#include "engine/motion/Swarm.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Swarm::Start(const Rect& area, Random& random) {
    streamLeft_ = style_.rate > 0 ? style_.seconds : 0;
    due_ = 0;
    Emit(style_.burst, area, random);
}

void Swarm::Clear() {
    Stop();
    particles_.clear();
}

void Swarm::Emit(int count, const Rect& area, Random& random) {
    for (int i = 0; i < count; ++i) EmitOne(0, area, random);
}

void Swarm::Advance(float seconds, const Rect& area, Random& random) {
    for (Particle& particle : particles_) particle.age += seconds;

    const float streaming = std::min(seconds, streamLeft_);
    streamLeft_ -= streaming;
    for (due_ += streaming * style_.rate; due_ >= 1; --due_)
        EmitOne(seconds - streaming + (due_ - 1) / style_.rate, area, random);

    std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });
}

void Swarm::EmitOne(float age, const Rect& area, Random& random) {
    const float degrees = style_.direction + random.Between(-style_.spread, style_.spread) / 2;
    const float radians = ToRadians(degrees), speed = style_.speed.Draw(random);
    Particle& particle = particles_.emplace_back();
    particle.start = area.At({random.Between(0, 1), random.Between(0, 1)});
    particle.velocity = Vec2{std::cos(radians), std::sin(radians)} * speed;
    particle.age = age;
    particle.life = std::max(style_.life.Draw(random), 0.001f);
    particle.angle = style_.angle.Draw(random);
    particle.spin = style_.spin.Draw(random);
    particle.size = style_.size.Draw(random);
}

Affine Swarm::PlaceOf(const Particle& particle) const {
    const float age = particle.age;
    const Vec2 position = particle.start + particle.velocity * age + style_.gravity * (age * age / 2);
    const float size = particle.size * Lerp(1, style_.sizeAtEnd, age / particle.life);
    return Affine::Placed(position, particle.angle + particle.spin * age, {size, size});
}

Color Swarm::ColorOf(const Particle& particle) const {
    return Lerp(style_.color, style_.colorAtEnd.value_or(style_.color), particle.age / particle.life);
}

}  // namespace engine
