#pragma once

#include <map>

#include "engine/core/Component.h"
#include "games/english/lesson/MinigameInfo.h"

namespace engine {
class Speaker;
}

namespace english {

/// The cat's tune, which never pauses, and what joins it while children spell or catch.
class CatMusic final : public engine::Component {
public:
    engine::Ref<engine::Speaker> tune;
    std::map<MinigameType, engine::Ref<engine::Speaker>> layers;

    void Join(MinigameType game);

private:
    void OnStart() override;
    engine::Routine<> Fade(engine::Ref<engine::Speaker> layer, float volume);
};

CatMusic& AddCatMusic(engine::Object& sounds);

}  // namespace english
