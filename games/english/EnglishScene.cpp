#include "engine/core/World.h"
#include "engine/show/Canvas.h"
#include "games/english/Scenes.h"
#include "games/english/exposition/ExpositionLogic.h"
#include "games/english/falling/FallingObjectsLogic.h"
#include "games/english/flow/GameFlowController.h"
#include "games/english/flow/MinigameServices.h"
#include "games/english/karaoke/WordPauseLogic.h"
#include "games/english/spelling/SpellTheWordLogic.h"
#include "ui/Page.h"

namespace english {
namespace {

void Build(engine::Scene& scene, GameFlowController::Screen song) {
    GameFlowController& flow = scene.Add("GameFlowController").Add<GameFlowController>();
    flow.minigameCanvas = ui::Page(scene, "MinigameCanvas", engine::Canvas::kLandscape);
    flow.services = AddServices(scene);
    flow.ownLesson = "Games_Data/English/Levels/hello";
    flow.screens = {{MinigameType::Exposition, BuildExposition},
                    {MinigameType::WordPause, song},
                    {MinigameType::SpellTheWord, BuildSpelling},
                    {MinigameType::FallingObjects, BuildFalling}};
}

}  // namespace

void BuildEnglishScene(engine::Scene& scene) { Build(scene, BuildWordPause); }
void BuildEnglishBigButtonScene(engine::Scene& scene) { Build(scene, BuildGeneralWordPause); }

}  // namespace english
