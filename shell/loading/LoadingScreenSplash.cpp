#include "shell/loading/LoadingScreenSplash.h"

#include "engine/motion/Moves.h"
#include "engine/motion/Tweens.h"
#include "engine/show/Stage.h"
#include "foundation/helpers/Extensions.h"
#include "ui/Picture.h"

namespace shell {
using namespace engine;

void LoadingScreenSplash::OnCreate() {
    BuildScope building(GetWorld());
    for (int i = 0; i < maxImages; ++i) {
        Object& image = ui::Picture(GetObject(), "", {.name = "Splash"});
        image.SetActive(false);
        imageQueue_.push_back(&image);
    }
}

void LoadingScreenSplash::OnDisable() {
    if (CleanOnDisable) Clean();
}

void LoadingScreenSplash::Clean() {
    for (Object* image : imageQueue_) {
        StopTweens(*image);
        image->SetActive(false);
    }
}

void LoadingScreenSplash::Splash(Vec2 screenPosition) {
    Object& image = *imageQueue_.front();
    imageQueue_.pop_front();
    imageQueue_.push_back(&image);
    SetupSplash(image, screenPosition);
    SplashAnimation(image, GetWorld().random.Between(splashGrowMinMax.x, splashGrowMinMax.y));
}

void LoadingScreenSplash::SetupSplash(Object& image, Vec2 screenPosition) {
    Random& random = GetWorld().random;
    StopTweens(image);
    image.SetActive(true);
    image.MoveToFront();
    Picture& picture = *image.Get<Picture>();
    picture.SetSprite(foundation::Extensions::GetRandom(splashSprites, random));
    picture.SetColor(foundation::Extensions::GetRandom(splashColors, random));
    const Vec2 place = GetWorld().System<Stage>().ToScreen(GetObject()).Inverse() * screenPosition;
    image.GetTransform()
        .SetRotation(45.f * float(random.Whole(0, 8)) + random.Between(-20, 20))
        .SetScale(0)
        .SetWorldPosition(GetTransform().ToWorld() * place);
}

Tween LoadingScreenSplash::SplashAnimation(Object& image, float grow) {
    return Scale(image, grow, splashGrowTime).SetEase(animationEase);
}

}  // namespace shell
