#include "foundation/sound/SoundBank.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "foundation/helpers/Extensions.h"

namespace foundation {

Clip SoundBank::Choose(const Clip& last, engine::Random& random) const {
    if (audioClips.empty()) return nullptr;
    std::vector<Clip> candidates = audioClips;
    const auto heard = std::ranges::find(candidates, last);
    if (heard != candidates.end() && candidates.size() > 1) candidates.erase(heard);
    return Extensions::GetRandom(candidates, random);
}

}  // namespace foundation
