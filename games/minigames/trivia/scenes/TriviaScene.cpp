#include "games/minigames/trivia/scenes/TriviaScene.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/motion/Particles.h"
#include "engine/show/Canvas.h"
#include "engine/show/Group.h"
#include "engine/show/Mask.h"
#include "engine/widgets/Button.h"
#include "games/minigames/trivia/Answer.h"
#include "games/minigames/trivia/Desk.h"
#include "games/minigames/trivia/TriviaAudio.h"
#include "games/minigames/trivia/TriviaLevelCreator.h"
#include "games/minigames/trivia/TriviaManager.h"
#include "shell/screens/AvatarView.h"
#include "shell/speech/TTSButton.h"
#include "ui/Burst.h"
#include "ui/Buttons.h"
#include "ui/Labels.h"
#include "ui/Page.h"
#include "ui/Panels.h"
#include "ui/Picture.h"
#include "ui/ResultSheet.h"

namespace minigames::Trivia {
using namespace engine;
namespace {

constexpr float kDesk = 698;  // from the middle of the page
constexpr float kFloor = -506;

struct Place {
    std::string atlas, stage, opponent, desk, level;
    float face, faceScale;  // where the guest's face is above its foot, and how large it is in its mark
    bool isSpace = false;
};

/// The pictures of a guest keep their foot in the same place.
engine::Picture& AddOpponent(Object& parent, const Place& place, Vec2 foot, float scale) {
    constexpr float kHeight = 460, kFoot = 30;
    engine::Picture& opponent = ui::Picture(parent, place.atlas + "/" + place.opponent + "-happy",
                                            {.name = "Opponent", .position = foot, .pivot = {0.5f, kFoot / kHeight}});
    opponent.GetTransform().SetScale(scale);
    return opponent;
}

Desk& AddDesk(Object& page, const Place& place, const std::string& look, float side) {
    constexpr float kHeight = 330, kFoot = 30;
    Object& object = page.Add("Desk");
    object.GetTransform().SetPosition({side * kDesk, kFloor});
    Desk& desk = object.Add<Desk>();
    desk.atlas = place.atlas;
    ui::Picture(object, place.atlas + "/" + look, {.pivot = {0.5f, kFoot / kHeight}});
    desk.buzzer = ui::Picture(object, place.atlas + "/buzzer", {.position = {-side * 168, 288}, .width = 96});
    for (int i = 0; i < kQuestions; ++i)
        desk.lamps.push_back(
            ui::Picture(object, place.atlas + "/lamp-off", {.position = {(float(i) - 2.5f) * 62, 92}}));
    return desk;
}

/// A round window in which only a face is seen.
Object& AddMark(Object& panel) {
    constexpr float kSize = 84;
    Object& mark = panel.Add("Mark");
    ui::Picture(mark, "ui/circle", {.width = kSize + 14});
    engine::Picture& window =
        ui::Picture(mark, "ui/circle", {.name = "Window", .width = kSize, .color = ui::color::sky});
    window.GetObject().Add<Mask>().shape = Mask::Shape::Graphic;
    mark.SetActive(false);
    return mark;
}

void AddMarks(Object& panel, TriviaManager& game, const Place& place) {
    game.playerImage = AddMark(panel);
    ui::Picture(*game.playerImage->FindBelow("Window", true), "ui/star", {.width = 56});
    game.opponentImage = AddMark(panel);
    AddOpponent(*game.opponentImage->FindBelow("Window", true), place, {0, -place.face * place.faceScale},
                place.faceScale);
}

void AddProgress(Object& panel, TriviaManager& game) {
    Object& bar = panel.Add("Progress");
    bar.GetTransform().SetPosition({0, 460}).SetSize({450, 74});
    ui::AddSlab(bar, ui::Flat(ui::color::dusk.WithAlpha(0.5f), 37));
    Row& row = bar.Add<Row>();
    row.along = Align::Center;
    row.spacing = 20;
    for (int i = 0; i < kQuestions; ++i)
        game.questionIndicator.push_back(ui::Picture(bar, "ui/circle", {.name = "Dot", .width = 46}));
}

void AddGamePanel(Object& page, TriviaManager& game, const Place& place) {
    Object& panel = page.Add("GamePanel");
    panel.GetTransform().Stretch();
    panel.Add<Group>();
    AddProgress(panel, game);
    game.questionText = AddQuestion(panel, {{0, 284}, {880, 220}});
    Object& answers = panel.Add("Answers");
    answers.GetTransform().Stretch();
    const Color colors[] = {ui::color::sky, ui::color::rose, ui::color::mint, ui::color::peach};
    for (int i = 0; i < 4; ++i) {
        Answer& answer = AddAnswer(answers, colors[i], {i % 2 ? 225.f : -225.f, i < 2 ? 16.f : -276.f});
        answer.GetObject().Get<Button>()->onClick.Bind([&game, &answer] { game.PlayerChooseAnswer(answer); });
        game.answerButtons.push_back(answer);
    }
    AddMarks(panel, game, place);
    game.gamePanel = panel;
}

void AddStartPanel(Object& page, TriviaManager& game) {
    Column& card = ui::Card(page, "StartPanel", 800);
    card.spacing = 40;
    Label& words =
        ui::Text(card, {.text = "Trivia.Start", .size = 64, .font = ui::FontType::Bold, .align = TextAlign::Center});
    ui::Button(
        card,
        {.name = "StartDuel", .text = "Explanation.Play", .icon = "ui/play", .tone = ui::tone::go, .onClick = [&game] {
             game.StartGame();
         }});
    shell::AddTTSToCorner(card.GetObject(), words);
    game.startPanel = card.GetObject();
}

/// "4 / 6", in both languages from left to right.
ui::ResultSheet& AddScore(ui::ResultSheet& sheet) {
    Object& row = *sheet.number->GetObject().Parent();
    row.GetTransform().SetDirection(Direction::LeftToRight);
    ui::Text(row, {.name = "OutOf", .size = 110, .font = ui::FontType::Black, .wrap = false});
    return sheet;
}

void AddResults(Object& page, TriviaManager& game) {
    const auto goOn = [&game] { game.ContinueButton(); };
    game.winPopup = AddScore(ui::WinSheet(page, {.title = "Trivia.Win", .onClick = goOn}));
    game.drawPopup = AddScore(ui::WinSheet(page, {.name = "DrawSheet", .title = "Trivia.Draw", .onClick = goOn}));
    game.tryAgainPopup =
        AddScore(ui::LoseSheet(page, {.title = "Trivia.Lose", .onClick = [&game] { game.PlayAgain(); }}));
}

/// The guest's stars, and one or two of the child's that fall.
void AddLoseParticles(Object& page, TriviaManager& game) {
    game.loseParticles = {
        ui::AddBurst(page, {.position = {kDesk, 60}, .count = 24, .room = 260}),
        ui::AddBurst(page, {.picture = "ui/pale-star", .position = {-kDesk, 60}, .count = 5, .room = 160})};
}

void Build(Scene& scene, const Place& place) {
    Object& page = ui::Page(scene, "Duel", Canvas::kLandscape);
    TriviaManager& game = scene.Add("TriviaManager").Add<TriviaManager>();
    game.defaultLevel = "Games_Data/Trivia/Levels/" + place.level;
    ui::FullPicture(page, place.atlas + "/" + place.stage);

    Object& floor = page.Add("Child");
    floor.GetTransform().SetPosition({-kDesk, kFloor}).SetPivot({0.5f, 0}).SetSize({400, 800});
    game.avatar = &scene.GetWorld().System<shell::AvatarViews>().Add(floor, 800);
    engine::Picture& opponent = AddOpponent(page, place, {kDesk, kFloor + 286}, 1.06f);
    game.showOpponent = [&opponent, name = place.atlas + "/" + place.opponent + "-"](const char* mood) {
        opponent.SetSprite(name + mood);
    };
    game.playerDesk = AddDesk(page, place, "desk-sky", -1);
    game.opponentDesk = AddDesk(page, place, place.desk, 1);
    game.topPlayerName = ui::Text(*game.playerDesk, {.name = "PlayerName",
                                                     .size = 56,
                                                     .font = ui::FontType::Bold,
                                                     .color = ui::color::paper,
                                                     .align = TextAlign::Center,
                                                     .smallestSize = 30});
    game.topPlayerName->GetTransform().SetPosition({0, 176}).SetSize({380, 76});

    AddGamePanel(page, game, place);
    AddStartPanel(page, game);
    AddResults(page, game);
    if (place.isSpace) AddLoseParticles(page, game);
    game.audio = AddSounds(scene, place.isSpace ? "trivia-space" : "trivia");
}

}  // namespace

void BuildTheatre(Scene& scene) {
    Build(scene, {"trivia-theatre", "theatre", "octopus", "desk-sun", "sizes", 246, 0.42f});
}

void BuildLaboratory(Scene& scene) {
    Build(scene, {"trivia-laboratory", "laboratory", "drop", "desk-lilac", "garden-animals", 108, 0.4f});
}

void BuildPlanetarium(Scene& scene) {
    Build(scene, {"trivia-planetarium", "planetarium", "visitor", "desk-mint", "moon", 246, 0.42f, true});
}

void BuildTriviaLevelCreator(Scene& scene) {
    BuildPlanetarium(scene);
    Object& page = ui::Page(scene, "Levels", Canvas::kLandscape, 1);
    Label& name = ui::Text(
        page, {.name = "LevelName", .font = ui::FontType::Bold, .color = ui::color::paper, .align = TextAlign::Center});
    name.GetTransform().SetPosition({0, -470}).SetSize({500, 80});
    auto& creator = name.GetObject().Add<TriviaLevelCreator>();
    creator.manager = *scene.GetWorld().Find<TriviaManager>(true);
    const auto add = [&](const char* button, const char* icon, int by) {
        Button& arrow = ui::IconButton(
            page,
            {.name = button, .icon = icon, .tone = ui::tone::plain, .onClick = [&creator, by] { creator.GoOn(by); }});
        arrow.secondsToSee = 0;
        arrow.GetTransform().SetPosition({340 * float(by), -460});
    };
    add("LastLevel", "ui/back", -1);
    add("NextLevel", "ui/next", 1);
}

}  // namespace minigames::Trivia
