#include "app/scenes/Gallery.h"

#include "engine/app/App.h"
#include "engine/layout/Line.h"
#include "engine/motion/Moves.h"
#include "engine/show/Mask.h"
#include "engine/show/Picture.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/screens/ScreenSwapper.h"
#include "foundation/settings/SettingsManager.h"
#include "ui/Buttons.h"
#include "ui/Fields.h"
#include "ui/Gauges.h"
#include "ui/Labels.h"
#include "ui/Language.h"
#include "ui/Page.h"
#include "ui/Panels.h"
#include "ui/Popup.h"
#include "ui/Quilly.h"
#include "ui/SoundEffects.h"

namespace app {
using namespace engine;
using foundation::SettingsManager;
namespace {

constexpr float kBar = 220;  // height of the row of buttons at the top

Column& Stack(Object& parent, const char* name, float width) {
    Object& object = parent.Add(name);
    object.GetTransform().SetSize({width, 100});
    Column& column = object.Add<Column>();
    column.spacing = 44;
    column.fitHeight = true;
    return column;
}

Row& Line(Object& parent, const char* name) {
    Row& row = parent.Add(name).Add<Row>();
    row.spacing = 30;
    row.fitWidth = row.fitHeight = true;
    return row;
}

void AddGreeting(Object& parent) {
    Object& stage = parent.Add("Greeting");
    stage.GetTransform().SetSize({930, 420});
    ui::Quilly& quilly = ui::AddQuilly(stage);
    quilly.GetTransform().SetAnchor({0, 0}).SetPosition({190, 0});
    quilly.GetObject().Add<engine::Button>().onClick.Bind(quilly, [&quilly] {
        quilly.GetWorld().System<ui::SoundEffects>().Play("ui/success");
        quilly.Hop();
        quilly.Wave();
    });
    Object& bubble = ui::SpeechBubble(stage, "Gallery.Bubble");
    bubble.GetTransform().SetAnchor({0, 0}).SetPosition({370, 170});
}

void AddButtons(Object& parent, Object& page) {
    ui::Popup& popup = ui::MakePopup(
        page, {.name = "Gift", .title = "Gallery.PopupTitle", .text = "Gallery.PopupText", .picture = "gallery/gem"});
    ui::Button(
        *popup.sheet,
        {.name = "Thanks", .text = "Gallery.Thanks", .tone = ui::tone::go, .sound = "ui/gem", .onClick = [&popup] {
             popup.Close();
         }});

    Row& big = Line(parent, "BigButtons");
    ui::Button(big, {.name = "Play", .text = "Gallery.Play", .icon = "ui/play"});
    ui::Button(big, {.name = "Surprise", .text = "Gallery.Surprise", .tone = ui::tone::sun, .onClick = [&popup] {
                         popup.Open();
                     }});
    Row& small = Line(parent, "SmallButtons");
    ui::SmallButton(
        small, {.name = "Done", .text = "Gallery.Done", .icon = "ui/check", .tone = ui::tone::go, .onClick = [&page] {
                    ui::ShowToast(page, "Gallery.Toast");
                }});
    ui::SmallButton(small, {.name = "Locked", .text = "Gallery.Locked", .icon = "ui/lock", .tone = ui::tone::calm})
        .SetInteractable(false);
    Row& round = Line(parent, "RoundButtons");
    ui::IconButton(round, {.name = "Back", .icon = "ui/back", .tone = ui::tone::plain, .sound = "ui/back"});
    ui::IconButton(round, {.name = "Heart", .icon = "ui/heart", .tone = ui::tone::stop});
    ui::IconButton(round, {.name = "Star", .icon = "ui/star", .tone = ui::tone::calm, .sound = "ui/star"});
    ui::IconButton(round, {.name = "Home", .icon = "ui/home", .tone = ui::tone::sun});
}

void AddFields(Object& parent) {
    Column& card = ui::Card(parent, "Fields");
    ui::TextField(card, {.name = "Name", .hint = "Gallery.Name", .width = 840});
    ui::TextField(card, {.name = "Secret", .hint = "Gallery.Secret", .secret = true, .width = 840});

    Row& music = ui::ListRow(card, {.name = "MusicRow", .icon = "gallery/ball", .text = "Gallery.Music"});
    ui::Toggle(music, {.name = "Music", .on = true});

    ui::Text(card, {.text = "Gallery.Count", .font = ui::FontType::Bold});
    engine::Slider& stars = ui::Slider(card, {.name = "Stars", .max = 4, .wholeNumbers = true, .width = 800});
    ui::ProgressBar& bar = ui::Progress(card, 800);
    ui::PageDots& dots = ui::Dots(card, 5);
    stars.onChange.Bind([&bar, &dots](float count) {
        bar.Set(count / 4);
        dots.SetPage(int(count));
    });
}

void AddList(Object& parent) {
    Column& card = ui::Card(parent, "List");
    card.spacing = 20;
    const struct {
        const char *picture, *text;
    } animals[]{{"gallery/monkey", "Gallery.Monkey"}, {"gallery/rabbit", "Gallery.Rabbit"},
                {"gallery/owl", "Gallery.Owl"},       {"gallery/turtle", "Gallery.Turtle"},
                {"gallery/lion", "Gallery.Lion"},     {"gallery/panda", "Gallery.Panda"}};
    for (const auto& animal : animals) {
        Row& row = ui::ListRow(card, {.icon = animal.picture, .text = animal.text});
        if (&animal == &animals[1]) ui::Badge(row, "Gallery.New");
    }
}

void TurnRound(World& world) {
    App& app = world.System<App>();
    const bool upright = app.GetOrientation() == Orientation::Portrait;
    app.Turn(upright ? Orientation::Landscape : Orientation::Portrait);
    world.Unload(*world.FindScene("Gallery"));
    world.Load("Gallery");
}

void AddBar(Object& page) {
    Object& bar = page.Add("Bar");
    bar.GetTransform().SetAnchors({0, 1}, {1, 1}).SetPivot({0.5f, 1}).SetSize({0, kBar});
    bar.Add<Picture>().SetColor(ui::color::sky);
    Row& row = bar.Add<Row>();
    row.margins = {50, 20, 50, 20};
    World& world = page.GetWorld();
    ui::IconButton(bar, {.name = "Language", .icon = "ui/globe", .tone = ui::tone::plain, .onClick = [&world] {
                             const bool hebrew = world.System<ui::Language>().RightToLeft();
                             SettingsManager::TryChangeSetting(SettingsManager::Settings::Language,
                                                               hebrew ? "US_en" : "IL_iw");
                         }});
    ui::Title(bar, "Gallery.Title").GetObject().Add<LayoutItem>().grow = 1;
    ui::IconButton(bar, {.name = "Turn", .icon = "ui/refresh", .tone = ui::tone::plain, .onClick = [&world] {
                             foundation::ScreenSwapper::instance->SwapScreens("General",
                                                                              [&world] { TurnRound(world); });
                         }});
}

}  // namespace

void BuildGallery(Scene& scene) {
    World& world = scene.GetWorld();
    const bool landscape = world.System<App>().GetOrientation() == Orientation::Landscape;
    Object& page = ui::Page(scene, "Gallery", landscape ? Canvas::kLandscape : Canvas::kPortrait);
    ui::Backdrop(page, landscape);

    Object& window = page.Add("Window");
    window.GetTransform().Stretch(0, 0, 0, kBar);
    window.Add<Picture>().SetAlpha(0);
    window.Add<Mask>();
    Object& content = window.Add("Content");
    window.Add<ScrollView>().content = content;
    content.GetTransform().SetAnchors({0, 1}, {1, 1});
    if (landscape) {
        Row& columns = content.Add<Row>();
        columns.fitHeight = true;
        columns.along = Align::Center;
        columns.spacing = 30;
        columns.across = Align::Start;
        Column& left = Stack(content, "Left", 930);
        AddGreeting(left);
        AddButtons(left, page);
        AddList(left);
        AddFields(Stack(content, "Right", 930));
    } else {
        Column& column = content.Add<Column>();
        column.fitHeight = true;
        column.spacing = 44;
        column.margins = {0, 80, 0, 0};
        AddGreeting(content);
        AddButtons(content, page);
        AddFields(content);
        AddList(content);
    }
    AddBar(page);
    scene.Add("ScreenSwapInitializer").Add<foundation::ScreenSwapInitializer>();
}

}  // namespace app
