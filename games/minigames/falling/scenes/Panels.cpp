#include "games/minigames/falling/scenes/Panels.h"

#include "engine/core/Scene.h"
#include "engine/layout/Line.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Particles.h"
#include "engine/show/Canvas.h"
#include "games/minigames/falling/GameManager.h"
#include "games/minigames/falling/UIManager.h"
#include "games/minigames/falling/scenes/Parts.h"
#include "ui/Buttons.h"
#include "ui/Labels.h"
#include "ui/Language.h"
#include "ui/Page.h"
#include "ui/Panels.h"

namespace minigames::FallingObjects {
using namespace engine;
namespace {

constexpr int kMostPictures = 6;  // that answer a question

/// Places for pictures, side by side and empty.
std::vector<Ref<Object>> AddPlaces(Object& parent, const char* name, float size) {
    Object& object = parent.Add(name);
    Row& row = object.Add<Row>();
    row.spacing = size / 12;
    row.fitWidth = row.fitHeight = true;
    std::vector<Ref<Object>> places;
    for (int i = 0; i < kMostPictures; ++i) {
        Object& place = object.Add("Place");
        place.GetTransform().SetSize({size, size});
        Object& picture = place.Add("Picture");
        picture.GetTransform().Stretch();
        picture.Add<Picture>().SetMode(Picture::Mode::Whole).touchable = false;
        place.SetActive(false);
        places.push_back(place);
    }
    return places;
}

/// Comes up with a bounce, and then hops now and then.
void AddAppearance(Object& place) {
    auto& player = place.Add<ClipPlayer>();
    player.AddState("Appear", Clip(0.45).Scale("Picture", {{0, 0}, {0.45, 1, Ease::OutBack}})).AtEnd("Hop");
    player.AddState(
        "Hop",
        Clip(1.8).Position("Picture", {{0, {}}, {0.25, {0, 22}, Ease::OutQuad}, {0.5, {}, Ease::InQuad}}).Loop());
}

/// Says without words: tap here.
void AddGoSign(Object& bubble, UIManager& ui) {
    Object& place = bubble.Add("Go");
    place.Add<LayoutItem>().ignored = true;
    place.GetTransform().SetAnchor({1, 0}).SetPosition({0, 10}).SetSize({144, 144});
    ui::IconButton(place, {.name = "GoOn", .icon = "ui/play", .tone = ui::tone::go})
        .onClick.Bind(ui, &UIManager::OnChatButtonClick);
    place.Add<ClipPlayer>().AddState("Pulse", Clip(1.1).Scale("", {{0, 1}, {0.45, 1.18f}, {0.9, 1}}).Loop());
}

Object& AddChat(Object& speech, UIManager& ui, const char* name, const char* text, float width) {
    Object& bubble = ui::SpeechBubble(speech, text, width);
    bubble.SetName(name);
    bubble.GetTransform().SetPosition({-300, -230});
    bubble.Get<Column>()->spacing = 24;
    bubble.Add<engine::Button>().onClick.Bind(ui, &UIManager::OnChatButtonClick);
    Label& words = *bubble.GetInChildren<Label>(true);
    TextStyle style = words.Style();
    style.size = ui::size::heading;
    style.align = TextAlign::Center;
    words.SetStyle(style);
    words.GetObject().Add<ui::FollowsReading>();
    bubble.Add<ClipPlayer>().AddState("Appear", Clip(0.4).Scale("", {{0, 0}, {0.4, 1, Ease::OutBack}}));
    bubble.SetActive(false);
    return bubble;
}

/// Shows what to do: a hand pushes the cart under what falls.
void AddDemonstration(Object& bubble) {
    constexpr Vec2 kLeft{-210, -40}, kRight{210, -40}, kFall{0, 190}, kInside{0, 50};
    Object& demonstration = bubble.Add("Demonstration");
    demonstration.GetTransform().SetSize({740, 370});
    Object& back = demonstration.Add("DemoBack");
    AddPart(back, "falling/cart-back");
    AddPart(demonstration, "falling/star", {.width = 120}).SetName("DemoStar");
    Object& front = demonstration.Add("DemoFront");
    for (const char* part : {"falling/cart-front", "falling/cart-smile"}) AddPart(front, part);
    for (const float x : {-78.f, 78.f}) AddPart(front, "falling/cart-wheel", {.position = {x, -92}});
    AddPart(front, "falling/hand", {.position = {30, -140}, .width = 160});
    for (Object* half : {&back, &front}) half->GetTransform().SetScale(0.8f);

    const std::vector<Keyframe<Vec2>> way{{0, kLeft}, {0.9, kRight}, {2, kRight}, {2.9, kLeft}, {4, kLeft}};
    demonstration.Add<ClipPlayer>().AddState(
        "Show", Clip(4)
                    .Position("DemoBack", way)
                    .Position("DemoFront", way)
                    .Position("DemoStar", {{0, kRight + kFall},
                                           {1.5, kRight + kInside, Ease::InSine},
                                           {1.99, kRight + kInside},
                                           {2, kLeft + kFall},
                                           {3.5, kLeft + kInside, Ease::InSine}})
                    .Scale("DemoStar", {{0, 0}, {0.3, 1}, {1.3, 1}, {1.5, 0}, {2, 0}, {2.3, 1}, {3.3, 1}, {3.5, 0}})
                    .Loop());
}

void AddSpeech(Object& page, UIManager& ui) {
    // The host stands where she stands, whichever way one reads.
    Object& speech = page.Add("Speech");
    speech.GetTransform().SetDirection(Direction::LeftToRight);
    Object& hello = AddChat(speech, ui, "FirstChat", "Falling.Hello", 820);
    AddDemonstration(hello);
    AddGoSign(hello, ui);
    ui.firstJugglerChat = hello;

    Object& question = AddChat(speech, ui, "SecondChat", "Falling.Hello", 1020);
    ui.secondBubbleText = question.GetInChildren<Label>(true);
    ui.elementsPlaces = AddPlaces(question, "Pictures", 170);
    for (const auto& place : ui.elementsPlaces) AddAppearance(*place);
    AddGoSign(question, ui);
    ui.secondJugglerChat = question;
}

Object& AddSheet(Object& parent, const char* name, Vec2 position, Vec2 size) {
    Object& sheet = parent.Add(name);
    sheet.Add<Picture>().SetMode(Picture::Mode::Sliced).SetSprite("ui/card").touchable = false;
    sheet.GetTransform().SetPivot({0.5f, 1}).SetPosition(position).SetSize(size);
    return sheet;
}

void AddScore(Object& bar, UIManager& ui) {
    Object& sheet = AddSheet(bar, "Score", {-640, 0}, {260, 176});
    Object& empty = AddPart(sheet, "falling/star", {.position = {-60, 3}, .width = 120});
    empty.Get<Picture>()->SetColor({0.35f, 0.3f, 0.6f, 0.22f});
    Object& star = AddPart(sheet, "falling/star", {.position = {-60, 3}, .width = 120});
    ui.scoreStar = star.Get<Picture>();
    Label& points = ui::Text(
        sheet, {.name = "Points", .size = ui::size::title, .font = ui::FontType::Black, .align = TextAlign::Center});
    points.GetTransform().SetPosition({60, 3}).SetSize({130, 120});
    ui.scoreText = points;
}

void AddTime(Object& sheet, UIManager& ui) {
    Object& track = AddPart(sheet, "falling/time-track", {.position = {30, -48}});
    Object& fill = AddPart(track, "falling/time-fill");
    ui.fillBar = fill.Get<Picture>();
    ui.fillBar->mirrorsWithReading = true;
    AddPart(sheet, "falling/clock", {.position = {-430, -44}});
}

void AddTopBar(Object& page, UIManager& ui) {
    Object& bar = page.Add("TopBar");
    bar.GetTransform().SetAnchor({0.5f, 1}).SetPosition({0, -24});
    AddScore(bar, ui);
    Object& sheet = AddSheet(bar, "Question", {0, 0}, {980, 176});
    Object& line = sheet.Add("Line");
    line.GetTransform().SetPosition({0, 34});
    Row& row = line.Add<Row>();
    row.spacing = 24;
    row.fitWidth = row.fitHeight = true;
    ui.gameQuestionText = ui::Text(line, {.name = "QuestionText", .font = ui::FontType::Bold, .wrap = false});
    ui.reminders = AddPlaces(line, "Reminders", 84);
    AddTime(sheet, ui);
    bar.SetActive(false);
    ui.topBar = bar;
}

struct Ending {
    const char *name, *title, *picture, *button, *buttonText, *icon;
    ui::Tone tone;
    void (GameManager::*onClick)();
};

ui::Popup& AddPopup(Object& page, GameManager& game, const Ending& ending, Ref<Label>& score) {
    ui::Popup& popup = ui::MakePopup(page, {.name = ending.name, .title = ending.title, .picture = ending.picture});
    Row& row = popup.sheet->Add("Score").Add<Row>();
    row.fitWidth = row.fitHeight = true;
    row.spacing = 24;
    AddPart(row, "falling/star", {.width = 110});
    score = ui::Text(row, {.name = "Points", .size = 110, .font = ui::FontType::Black, .wrap = false});
    ui::Button(*popup.sheet, {.name = ending.button,
                              .text = ending.buttonText,
                              .icon = ending.icon,
                              .tone = ending.tone,
                              .onClick = [&popup, &game, onClick = ending.onClick] {
                                  popup.Close();
                                  (game.*onClick)();
                              }});
    return popup;
}

/// Stars fly out from behind the sheet.
void AddFireworks(ui::Popup& popup) {
    Object& object = popup.GetObject().Add("Fireworks");
    object.GetTransform().SetSize({700, 700});
    Particles& stars = object.Add<Particles>();
    stars.SetSprite("falling/star");
    stars.style = {.burst = 30,
                   .rate = 12,
                   .seconds = 3,
                   .life = {1.2f, 2},
                   .speed = {400, 1000},
                   .gravity = {0, -700},
                   .angle = {-40, 40},
                   .spin = {-180, 180},
                   .size = {50, 100}};
    object.SetSiblingIndex(popup.sheet->SiblingIndex());
}

}  // namespace

UIManager& AddPanels(Scene& scene, GameManager& game) {
    Object& page = ui::Page(scene, "Panels", Canvas::kLandscape);
    UIManager& ui = page.Add<UIManager>();
    ui.game = game;
    AddSpeech(page, ui);
    AddTopBar(page, ui);
    ui.winPopUp = AddPopup(page, game,
                           {"WinPopUp", "Falling.Win", "falling/trophy", "Continue", "Falling.Continue", "ui/next",
                            ui::tone::go, &GameManager::ContinueButton},
                           ui.finishWinScoreText);
    AddFireworks(*ui.winPopUp);
    ui.losePopUp = AddPopup(page, game,
                            {"LosePopUp", "Falling.Lose", "falling/chick", "Retry", "Falling.Retry", "ui/refresh",
                             ui::tone::main, &GameManager::ResetGame},
                            ui.finishLoseScoreText);
    return ui;
}

}  // namespace minigames::FallingObjects
