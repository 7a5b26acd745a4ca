#include "games/pipes_oneline/pipes/scenes/PipesScene.h"

#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "foundation/sound/SoundCaller.h"
#include "games/pipes_oneline/pipes/AudioClips.h"
#include "games/pipes_oneline/pipes/DataManager.h"
#include "games/pipes_oneline/pipes/GameManager.h"
#include "games/pipes_oneline/pipes/Timer.h"
#include "shell/lessons/MiniGameBackToMainScript.h"
#include "ui/Page.h"
#include "ui/Picture.h"
#include "ui/ResultSheet.h"

namespace Pipes {
using namespace engine;
namespace {

void AddGrid(Object& page, GameManager& game) {
    Object& ground = page.Add("Ground");
    ground.GetTransform().Stretch();
    game.ground = ground.Add<Picture>().SetMode(Picture::Mode::Cover);
    game.ground->touchable = false;
    game.ground->mirrorsWithReading = true;

    Object& grid = page.Add("Grid");
    // Pipes lie the same, whichever way one reads.
    grid.GetTransform().SetPosition({-24, 2}).SetDirection(Direction::LeftToRight);
    game.frame = ui::Picture(grid, "", {.name = "Frame"}).SetMode(Picture::Mode::Sliced);
    game.cells = grid.Add("GridCells");
    game.pipes = grid.Add("Pipes");
    game.water = grid.Add("Water");
    game.ends = grid.Add("Ends");
    game.hints = grid.Add("Hints");
}

}  // namespace

void BuildPipesScene(Scene& scene) {
    Object& root = scene.Add("PipesGame");
    DataManager& data = root.Add<DataManager>();
    GameManager& game = root.Add<GameManager>();
    game.data = data;
    game.audio = AddSounds(scene);
    Object& page = ui::Page(scene, "Pipes", Canvas::kLandscape);
    AddGrid(page, game);
    game.timer = AddTimer(page, *game.audio);
    data.home = shell::BuildHomeButton(scene);

    constexpr int kOverHomeButton = 60;
    Object& popups = ui::Page(scene, "Popups", Canvas::kLandscape, kOverHomeButton);
    ui::ResultSheet& complete =
        ui::WinSheet(popups, {.picture = "pipes/source-bottom", .missing = "ui/glow", .places = 1, .onClick = [&data] {
                                  data.CompleteGame();
                              }});
    ui::ResultSheet& tryAgain = ui::LoseSheet(popups, {.picture = "", .onClick = [&data, &game] {
                                                           data.ResetGameData();
                                                           game.StartLevel();
                                                       }});
    game.onWon = [&complete] { complete.Open(1); };
    game.onLost = [&tryAgain] { tryAgain.Open(); };
    game.onNoLevel = [&data] { data.ExitGame(); };
}

}  // namespace Pipes
