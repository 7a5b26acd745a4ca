#include "ui/Celebration.h"

#include "engine/core/World.h"
#include "engine/motion/Particles.h"
#include "ui/Palette.h"
#include "ui/Picture.h"

namespace ui {
using namespace engine;
namespace {

void AddRays(Object& behind) {
    constexpr int kRays = 14;
    for (int i = 0; i < kRays; ++i) {
        Object& ray = Picture(behind, "ui/ray", {.pivot = {0.5f, 0}, .width = 300});
        ray.GetTransform().SetRotation(360.f / kRays * float(i));
    }
}

void AddPieces(Object& behind, const char* picture, const Color& color) {
    Object& object = behind.Add("Pieces");
    object.GetTransform().SetSize({700, 300});
    Particles& confetti = object.Add<Particles>();
    confetti.SetSprite(picture);
    confetti.style = {.burst = 14,
                      .life = {1.6f, 2.8f},
                      .direction = 90,
                      .spread = 150,
                      .speed = {500, 1300},
                      .gravity = {0, -900},
                      .angle = {0, 360},
                      .spin = {-260, 260},
                      .size = {22, 44},
                      .color = color};
}

}  // namespace

Object& Celebration(Object& parent) {
    BuildScope building(parent.GetWorld());
    Object& celebration = parent.Add("Celebration");
    AddRays(celebration);
    Confetti(celebration);
    return celebration;
}

Object& Confetti(Object& parent) {
    BuildScope building(parent.GetWorld());
    Object& confetti = parent.Add("Confetti");
    AddPieces(confetti, "ui/confetti", color::sun);
    AddPieces(confetti, "ui/confetti", color::rose);
    AddPieces(confetti, "ui/dot", color::mint);
    AddPieces(confetti, "ui/dot", color::sky);
    return confetti;
}

}  // namespace ui
