#include "avatar/talks/ConvoManager.h"
#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/show/Canvas.h"
#include "engine/show/Group.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "games/escaperoom/play/AdventureHintManager.h"
#include "games/escaperoom/play/AdventureSoundManager.h"
#include "games/escaperoom/play/EscapeCanvas.h"
#include "games/escaperoom/play/EscapeRoomManager.h"
#include "games/escaperoom/play/Inventory.h"
#include "games/escaperoom/play/RoomPictures.h"
#include "games/escaperoom/play/Speech.h"
#include "shell/lessons/MiniGameBackToMainScript.h"
#include "ui/Celebration.h"
#include "ui/Labels.h"
#include "ui/Page.h"
#include "ui/Picture.h"
#include "ui/Popup.h"
#include "ui/ResultSheet.h"

namespace EscapeRoom {
using namespace engine;
namespace {

struct Look {
    std::string adventure, badge;  // its file, which is also the picture of its badge, and the badge's name
    AdventureMusic music;
    std::string ending = {};  // a picture
};

/// It comes in with rays and confetti.
Template BadgeOf(const std::string& adventure) {
    return [adventure](Object& parent) -> Object& {
        Object& badge = parent.Add("Badge");
        ui::Celebration(badge);
        Object& medal = ui::Picture(badge, "badges/" + adventure, {.name = "Medal", .box = {460, 460}});
        medal.GetTransform().SetScale(0);
        Scale(medal, 1, 0.5).SetDelay(0.6).SetEase(Ease::OutBack);
        return badge;
    };
}

void AddSolved(Object& popups, EscapeRoomManager& manager, const std::string& badge) {
    ui::ResultSheet& solved =
        ui::WinSheet(popups, {.title = badge, .places = 3, .onClick = [&manager] { manager.EndAdventure(); }});
    Label& words = ui::Text(*solved.popup->sheet, {.name = "Stars", .align = TextAlign::Center});
    words.GetObject().SetSiblingIndex(solved.button->GetObject().SiblingIndex());
    manager.onSolved = [&manager, &solved, &words](int stars) {
        const std::string text = "Adventure.Stars." + std::to_string(stars);
        ui::SetText(words, text);
        solved.Open(stars);
        manager.speech->Read(text);
    };
}

void Build(Scene& scene, const Look& look) {
    Object& page = ui::Page(scene, "Adventure", Canvas::kLandscape);
    EscapeRoomManager& manager = page.Add<EscapeRoomManager>();
    manager.adventure = look.adventure;
    manager.endPicture = look.ending;
    manager.badge = BadgeOf(look.adventure);
    manager.page = page.Add<Group>();
    manager.pictures = page.Add<RoomPictures>();
    Object& ground = page.Add("Ground");
    ground.GetTransform().Stretch();
    ground.Add<Picture>().SetColor(ui::color::dusk);
    manager.drawer = AddWallDrawer(page);
    manager.canvas = AddEscapeCanvas(page, {.turn = [&manager](int step) { manager.Turn(step); },
                                            .back = [&manager] { manager.Back(); },
                                            .door = [&manager] { manager.GoThroughDoor(); }});
    manager.inventory = AddInventory(page);
    manager.speech = AddSpeech(page);
    manager.hints = AddHints(page);
    manager.hints->canvas = manager.canvas;
    manager.hints->inventory = manager.inventory;
    manager.hints->speech = manager.speech;
    manager.hints->wall = manager.drawer;
    Picture& ending = ui::Picture(page, "", {.name = "Ending"}).SetMode(Picture::Mode::Cover);
    ending.GetTransform().Stretch();
    ending.touchable = true;
    manager.ending = ending.GetObject();
    manager.ending->SetActive(false);

    manager.home = shell::BuildHomeButton(scene);
    constexpr int kOverHomeButton = 60;
    AddSolved(ui::Page(scene, "Popups", Canvas::kLandscape, kOverHomeButton), manager, look.badge);
    manager.talk = avatar::AddConvoManager(scene);
    manager.talk->OnMessage.Add(manager, [&manager](const std::string& text) { manager.speech->Read(text); });
    manager.soundManager = AddMusic(page, look.music);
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
