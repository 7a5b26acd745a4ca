#include "shell/main/scenes/MainScene.h"

#include "backend/content/CRCManager.h"
#include "backend/content/LoadingContent.h"
#include "engine/core/World.h"
#include "foundation/sound/SpacesSoundsInit.h"
#include "shell/courses/scenes/CoursesMapScene.h"
#include "shell/lessons/LessonPlayer.h"
#include "shell/lessons/LessonResults.h"
#include "shell/lessons/MiniGameBackToMainScript.h"
#include "shell/main/AppManager.h"
#include "shell/main/Earnings.h"
#include "shell/main/Family.h"
#include "shell/main/HubDoors.h"
#include "shell/main/ParentActions.h"
#include "shell/main/ProgressSaver.h"
#include "shell/scenes/Meadow.h"
#include "shell/screens/MainSceneParts.h"
#include "shell/screens/MainScreens.h"
#include "shell/sounds/LobbySounds.h"
#include "ui/Page.h"

namespace shell {
using namespace engine;
namespace {

/// Each part finds the others when it begins, in this order.
void AddManager(Object& manager, Object& mainContent) {
    MainScreens& screens = manager.Add<MainScreens>();
    screens.mainContent = mainContent;
    ProgressSaver& saver = manager.Add<ProgressSaver>();
    Earnings& earnings = manager.Add<Earnings>();
    earnings.screens = screens;

    Family& family = manager.Add<Family>();
    family.screens = screens;
    family.earnings = earnings;
    family.saver = saver;

    LessonResults& results = manager.Add<LessonResults>();
    results.screens = screens;
    LessonPlayer& lessons = manager.Add<LessonPlayer>();
    lessons.screens = screens;
    lessons.results = results;
    lessons.content = manager.Add<backend::LoadingContent>();
    lessons.home = manager.GetWorld().Find<MiniGameBackToMainScript>();

    HubDoors& doors = manager.Add<HubDoors>();
    doors.screens = screens;
    ParentActions& parent = manager.Add<ParentActions>();
    parent.screens = screens;
    parent.family = family;
    parent.saver = saver;

    AppManager& app = manager.Add<AppManager>();
    app.screens = screens;
    app.curriculum = manager.Add<backend::CRCManager>();
    app.content = lessons.content;
    app.family = family;
    app.lessons = lessons;
    app.doors = doors;
}

}  // namespace

void BuildMainScene(Scene& scene) {
    scene.Add("LobbySoundsInit").Add<foundation::SpacesSoundsInit>().soundsPreFab = MakeLobbySounds;
    Object& mainContent = ui::Page(scene, "MainContent", Canvas::kLandscape, -1);
    mainContent.Add<Meadow>();
    World& world = scene.GetWorld();
    for (const SceneRecipe& part : world.System<MainSceneParts>().All()) part.build(scene);
    BuildCoursesMap(scene);
    BuildHomeButton(scene);
    AddManager(scene.Add("AppManager"), mainContent);
}

}  // namespace shell
