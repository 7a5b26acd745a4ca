#include "engine/core/World.h"
#include "engine/show/Canvas.h"
#include "engine/show/Group.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "games/escaperoom/play/AdventureSoundManager.h"
#include "games/escaperoom/play/EscapeRoomManager.h"
#include "games/escaperoom/play/ItemBar.h"
#include "games/escaperoom/play/Talk.h"
#include "games/escaperoom/play/WallView.h"
#include "shell/lessons/MiniGameBackToMainScript.h"
#include "ui/Corners.h"
#include "ui/Labels.h"
#include "ui/Page.h"
#include "ui/Picture.h"
#include "ui/ResultSheet.h"

namespace EscapeRoom {
using namespace engine;
namespace {

constexpr Color kNight = ui::color::dusk.WithAlpha(0.8f);

Object& AddArrow(Object& page, EscapeRoomManager& manager, int step) {
    const float side = step > 0 ? 1 : 0;
    Button& button = ui::IconButton(page, {.name = step > 0 ? "TurnRight" : "TurnLeft",
                                           .icon = step > 0 ? "ui/next" : "ui/back",
                                           .tone = ui::tone::plain,
                                           .sound = "",
                                           .onClick = [&manager, step] { manager.Turn(step); }});
    button.GetTransform().SetAnchor({side, 0.5f}).SetPosition({step > 0 ? -110.f : 110.f, 0});
    return button;
}

void AddTimer(Object& page, EscapeRoomManager& manager) {
    Object& object = page.Add("Timer");
    object.GetTransform().SetAnchor({0.5f, 1}).SetPosition({0, -90}).SetSize({310, 96});
    object.Add<ui::Slab>().SetLook({.top = kNight, .low = kNight, .radius = 40});
    ui::Picture(object, "escaperoom/watch", {.position = {-96, 0}, .width = 60});
    manager.timer = ui::Text(object, {.name = "Time",
                                      .size = ui::size::body,
                                      .font = ui::FontType::Bold,
                                      .color = ui::color::paper,
                                      .align = TextAlign::Center,
                                      .wrap = false,
                                      .direction = TextDirection::LeftToRight});
    manager.timer->GetTransform().SetPosition({36, 0}).SetSize({180, 70});
    manager.timer->SetText("00:00");
}

void AddSpeech(Object& page, EscapeRoomManager& manager) {
    Object& speech = page.Add("Speech");
    speech.GetTransform().SetAnchor({0.5f, 1}).SetPosition({0, -96}).SetSize({1240, 132});
    ui::Slab& ground = speech.Add<ui::Slab>();
    ground.SetLook(ui::slab::pill);
    ground.touchable = false;
    manager.words =
        ui::Text(speech, {.name = "Words", .size = ui::size::body, .align = TextAlign::Center, .smallestSize = 36});
    manager.words->GetTransform().Stretch(50, 8, 50, 8);
    manager.speech = speech;
    speech.SetActive(false);
}

struct Look {
    std::string adventure, badge;
    AdventureMusic music;
    std::string ending = {};  // a picture
};

void Build(Scene& scene, const Look& look) {
    Object& page = ui::Page(scene, "Adventure", Canvas::kLandscape);
    EscapeRoomManager& manager = page.Add<EscapeRoomManager>();
    manager.adventure = look.adventure;
    manager.page = page.Add<Group>();
    Object& ground = page.Add("Ground");
    ground.GetTransform().Stretch();
    ground.Add<Picture>().SetColor(ui::color::dusk);
    manager.wall = AddWallView(page);
    manager.items = AddItemBar(page);
    // Rooms don't turn round with the language, so their arrows don't, either.
    Object& arrows = page.Add("Arrows");
    arrows.GetTransform().Stretch().SetDirection(Direction::LeftToRight);
    manager.left = AddArrow(arrows, manager, -1);
    manager.right = AddArrow(arrows, manager, 1);
    AddTimer(page, manager);
    AddSpeech(page, manager);
    manager.home = shell::BuildHomeButton(scene);
    manager.hint = ui::IconButton(page, {.name = "Hint",
                                         .icon = "escaperoom/bulb",
                                         .tone = ui::tone::sun,
                                         .sound = "",
                                         .onClick = [&manager] { manager.Hint(); }})
                       .GetObject();
    ui::PlaceInCorner(*manager.hint, ui::Corner::TopEnd);
    manager.back = ui::CornerButton(page, ui::Corner::BottomStart,
                                    {.name = "StepBack",
                                     .icon = "ui/back",
                                     .tone = ui::tone::plain,
                                     .sound = "",
                                     .onClick = [&manager] { manager.Back(); }})
                       .GetObject();
    if (!look.ending.empty()) {
        Picture& ending = ui::Picture(page, look.ending, {.name = "Ending"}).SetMode(Picture::Mode::Cover);
        ending.GetTransform().Stretch();
        ending.touchable = true;
        ending.GetObject().SetActive(false);
        manager.ending = ending.GetObject();
    }
    constexpr int kOverHomeButton = 60;
    Object& popups = ui::Page(scene, "Popups", Canvas::kLandscape, kOverHomeButton);
    manager.talk = AddTalk(popups);
    ui::ResultSheet& solved =
        ui::WinSheet(popups, {.title = look.badge, .places = 3, .onClick = [&manager] { manager.Leave(); }});
    manager.onSolved = [&solved](int stars) { solved.Open(stars); };
    manager.music = AddMusic(page, look.music);
}

}  // namespace

void BuildLamp(Scene& scene) {
    Build(scene, {.adventure = "lamp",
                  .badge = "Lamp.Badge",
                  .music = {"lighthouse",
                            "night",
                            "light",
                            {{"lamp-1-west", "bed"},
                             {"lamp-1-north", "wardrobe"},
                             {"lamp-1-east", "stove"},
                             {"lamp-2-west", "clockwork"},
                             {"lamp-2-north", "lens"},
                             {"lamp-2-east", "lookout"}}},
                  .ending = "lamp-ending/lamp-ending"});
}

void BuildWhale(Scene& scene) {
    Build(scene, {.adventure = "whale",
                  .badge = "Whale.Badge",
                  .music = {"whale",
                            "library",
                            "asleep",
                            {{"whale-1-west", "figurehead"},
                             {"whale-1-north", "lectern"},
                             {"whale-1-east", "librarian"},
                             {"whale-2-west", "eye"},
                             {"whale-2-north", "teeth"},
                             {"whale-2-east", "bedtime"}}}});
}

}  // namespace EscapeRoom
