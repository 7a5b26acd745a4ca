#include "bench/TilePlayer.h"

#include <malloc.h>

#include <cstdio>

#include "engine/app/App.h"
#include "games/tilematch/levels/TrialPlayer.h"
#include "games/tilematch/play/GameController.h"

namespace bench {
namespace {

using tilematch::GameController;

constexpr int kFirstLevel = 60, kLevels = 10;

class TilePlayer final : public engine::Component {
private:
    void OnStart() override { StartRoutine(PlayAll()); }

    engine::Routine<> PlayAll() {
        GameController& game = *GetWorld().Find<GameController>();
        for (int i = 0; i < kLevels; ++i) {
            do {
                game.LoadLevel(kFirstLevel + i);
                co_await Play(game);
            } while (game.Level()->GetState() == tilematch::LevelController::State::Lost);
            std::printf("%-28s %.2f MB\n", ("After level " + std::to_string(i + 1)).c_str(),
                        double(mallinfo2().uordblks) / 1e6);
        }
        GetWorld().System<engine::App>().Quit();
    }

    engine::Routine<> Play(GameController& game) {
        tilematch::TrialPlayer player(GetWorld().random);
        co_await engine::Until([&game] { return game.IsGameActive(); });
        while (game.IsGameActive()) {
            if (const int tile = player.Choose(*game.Level()); tile >= 0) game.OnObjectClicked(tile);
            co_await engine::Seconds(0.12);
        }
        co_await engine::Seconds(1);
    }
};

}  // namespace

void PlayTiles(engine::App& app) { app.world.Persistent().Add("TilePlayer").Add<TilePlayer>(); }

}  // namespace bench
