#include "engine/motion/Particles.h"

#include "engine/core/World.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Pictures.h"

namespace engine {

void Particles::SetSprite(Sprite sprite) {
    sprite_ = std::move(sprite);
    NoteChange();
}

void Particles::SetSprite(const std::string& name) { SetSprite(GetWorld().System<Pictures>().Get(name)); }

void Particles::Play() {
    swarm_.Start(GetTransform().Bounds(), GetWorld().random);
    NoteChange();
}

void Particles::Emit(int count) {
    swarm_.Emit(count, GetTransform().Bounds(), GetWorld().random);
    NoteChange();
}

void Particles::OnEnable() {
    if (beginsByItself) Play();
}

void Particles::OnUpdate() {
    if (Over()) return;
    swarm_.Advance(float(GetWorld().clock.delta), GetTransform().Bounds(), GetWorld().random);
    NoteChange();
}

void Particles::Draw(Painter& painter, const Color& tint) const {
    // One unit wide, in the picture's shape; the rest is in each particle's place.
    const Vec2 picture = sprite_.Size();
    const float height = picture.x > 0 ? picture.y / picture.x : 1;
    for (const Swarm::Particle& particle : swarm_.Particles())
        painter.Draw(sprite_, GetTransform().ToWorld() * swarm_.PlaceOf(particle), {-0.5f, -height / 2, 1, height},
                     tint * swarm_.ColorOf(particle));
}

}  // namespace engine
