#pragma once

#include <gtest/gtest.h>

#include "engine/show/Stage.h"
#include "foundation/tests/PlayedApp.h"
#include "games/english/falling/FallingObject.h"
#include "games/english/falling/FallingObjectsLogic.h"

namespace english {

/// The finger that is down goes for the lowest thing that is right, or wrong, until something has happened.
inline void Follow(foundation::PlayedApp& played, const FallingObjectsLogic& game, bool right,
                   const std::function<bool()>& hasHappened) {
    auto& stage = played.app.world.System<engine::Stage>();
    const auto isLower = [](const FallingObject* one, const FallingObject* other) {
        return !other || one->GetTransform().Position().y < other->GetTransform().Position().y;
    };
    const auto step = [&] {
        const FallingObject* next = nullptr;
        for (const FallingObject* item : played.app.world.FindAll<FallingObject>()) {
            FallingRound round = game.Round();
            const bool isRight = round.Catch(round.answers[std::size_t(item->answerIndex)], 0).has_value();
            if (isRight == right && isLower(item, next)) next = item;
        }
        if (next) played.touches.Move(0, stage.ToScreen(*next) * engine::Vec2{});
        return hasHappened();
    };
    EXPECT_TRUE(played.WaitUntil(step, 120));
    played.touches.Release(0, {});
}

}  // namespace english
