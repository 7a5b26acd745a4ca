#include "games/minigames/falling/Spawner.h"

#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "games/minigames/falling/FallingObject.h"
#include "games/minigames/falling/FallingObjectLevelData.h"
#include "games/minigames/falling/rules/ThrowTimes.h"

namespace minigames::FallingObjects {
using namespace engine;

void Spawner::FillPools(const FallingObjectLevelData& level) {
    FillPool(ObjType::Correct, level.correctObjectSprites, level.correctObjectScaleChange);
    FillPool(ObjType::Wrong, level.wrongObjectSprites, level.wrongObjectScaleChange);
}

void Spawner::FillPool(ObjType type, const std::vector<std::string>& sprites, const std::vector<float>& scales) {
    BuildScope building(GetWorld());
    Object& pool = type == ObjType::Correct ? *corrPool : *wrongPool;
    pool.DestroyChildren();
    QueueOf(type).Clear();
    for (int copy = 0; copy < CopiesOfEach(int(sprites.size())); ++copy) {
        for (std::size_t i = 0; i < sprites.size(); ++i) {
            FallingObject& picture = fallingObjectReference(pool);
            const float scale = i < scales.size() ? scales[i] : 1;
            picture.origScale = {scale, scale};
            picture.objectType = type;
            picture.sprite->SetSprite(sprites[i]);
            picture.GetObject().SetName(type == ObjType::Correct ? "CorrectPicture" : "WrongPicture");
            picture.GetObject().SetActive(false);
            PlaceAbove(picture);
            QueueOf(type).Add(picture);
        }
    }
}

void Spawner::PlaceAbove(FallingObject& picture) {
    picture.GetTransform().SetPosition({GetWorld().random.Between(leftBorder, rightBorder), objectFallHeight});
}

void Spawner::StartThrowing() {
    GetObject().SetActive(true);
    StartRoutine(ThrowPairs());
}

void Spawner::StopThrowing() { GetObject().SetActive(false); }

Routine<> Spawner::ThrowPairs() {
    for (;;) {
        const ThrowTimes times = ThrowTimes::Draw(GetWorld().random, minimumThrowPairTime, maximumThrowPairTime);
        StartRoutine(Throw(ObjType::Correct, times.correctThrowTime));
        StartRoutine(Throw(ObjType::Wrong, times.wrongThrowTime));
        co_await Seconds(times.finalThrowTime);
    }
}

Routine<> Spawner::Throw(ObjType type, float afterSeconds) {
    co_await Seconds(afterSeconds);
    FallingObject* picture = QueueOf(type).TakeNext();
    if (!picture) co_return;
    picture->GetObject().MoveToFront();
    picture->GetObject().SetActive(true);
}

bool Spawner::Return(FallingObject& picture) {
    if (!QueueOf(picture.objectType).Return(picture)) return false;
    picture.GetObject().SetActive(false);
    picture.Reset();
    PlaceAbove(picture);
    return true;
}

void Spawner::ReturnAll() {
    for (const Queue* queue : {&CorrObjQueue_, &WrongObjQueue_})
        for (FallingObject* picture : queue->All()) Return(*picture);
}

}  // namespace minigames::FallingObjects
