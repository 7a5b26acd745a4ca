#include "games/tilematch/levels/TrialPlayer.h"

#include <map>

namespace tilematch {

int TrialPlayer::Choose(const LevelController& level) {
    const std::vector<Tile>& tiles = level.Board().Tiles();
    std::map<int, int> takeable;  // by kind
    for (int i = 0; i < int(tiles.size()); ++i)
        if (level.IsClickAllowed(i)) ++takeable[tiles[i].type];
    int best = -1;
    float bestValue = -1;
    for (int i = 0; i < int(tiles.size()); ++i) {
        if (!level.IsClickAllowed(i)) continue;
        const int inDock = level.Dock().CountTiles(tiles[i].type);
        const bool endsSet = inDock + takeable[tiles[i].type] >= 3;
        const float value = (endsSet ? 20.f : 0.f) + 10.f * float(inDock) + float(tiles[i].position.layerId == 0) +
                            random_.Between(0, 2);
        if (value <= bestValue) continue;
        bestValue = value;
        best = i;
    }
    return best;
}

bool TrialPlayer::Play(LevelController& level) {
    while (level.GetState() == LevelController::State::Playing) {
        if (const int tile = Choose(level); tile >= 0) level.OnObjectClicked(tile);
        for (int step = 0; step < 3; ++step) level.Advance(0.4);
    }
    return level.GetState() == LevelController::State::Won;
}

}  // namespace tilematch
