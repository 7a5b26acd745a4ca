#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

namespace engine {
class Speaker;
}

namespace EscapeRoom {

/// The music of an adventure: one tune everywhere, and each wall has an instrument that joins in.
class AdventureSoundManager final : public engine::Component {
public:
    engine::Ref<engine::Speaker> tune, ending;
    std::map<std::string, engine::Ref<engine::Speaker>> walls;

    void Begin();
    /// What is seen from close by sounds like its wall.
    void Join(const std::string& wall);
    void End();

private:
    void FadeTo(engine::Speaker& speaker, float volume);
    void StopFading();

    std::vector<engine::Tween> fades_;
};

struct AdventureMusic {
    std::string set, tune, ending;
    std::vector<std::pair<std::string, std::string>> walls;  // and what joins in there
};
AdventureSoundManager& AddMusic(engine::Object& parent, const AdventureMusic& music);

}  // namespace EscapeRoom
