#include "accounts/children/ParentPasswordPopups.h"
#include "accounts/packing/ResultAnalyzingAnimation.h"
#include "app/scenes/gallery/Pages.h"
#include "engine/core/World.h"
#include "engine/motion/Clip.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/show/Label.h"
#include "engine/show/Mask.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "foundation/developer/ButtonDebugger.h"
#include "foundation/language/LanguageMap.h"
#include "foundation/settings/RegionListener.h"
#include "hub/events/SpecialEvents.h"
#include "shell/courses/CoursesThemeScriptable.h"
#include "shell/courses/extras/CourseBottomBarController.h"
#include "shell/courses/extras/CoursesBackgroundController.h"
#include "shell/courses/extras/PopupDaily.h"
#include "shell/courses/extras/SpacialSubjectObject.h"
#include "shell/small/CursorManager.h"
#include "shell/turning/FlipPhoneWarning.h"
#include "ui/Buttons.h"
#include "ui/Labels.h"
#include "ui/Panels.h"
#include "ui/Picture.h"

namespace app {
using namespace engine;
namespace {

constexpr int kChapters = 6;

/// One thing for each chapter; the last one has none of its own.
shell::SpacialSubjectObject& AddThings(Object& half) {
    auto& things = half.Add("Chapters").Add<shell::SpacialSubjectObject>();
    things.GetTransform().SetPosition({0, 20});
    for (const char* picture : {"gallery/rocket", "gallery/book", "gallery/balloon", "gallery/gift"})
        things.courseObject.push_back(AddPicture(things, picture, 260));
    return things;
}

/// A tap on a number opens its chapter.
void AddNumbers(Object& half, shell::SpacialSubjectObject& things) {
    Row& row = ui::AddRow(half, "Numbers", 16);
    row.GetTransform().SetPosition({0, -190});
    for (int i = 0; i < kChapters; ++i) {
        Object& block = row.GetObject().Add("Number" + std::to_string(i));
        block.GetTransform().SetSize({110, 110});
        block.Add<Picture>().SetSprite("ui/circle");
        ui::Text(block, {.font = ui::FontType::Black, .color = ui::color::paper, .align = TextAlign::Center})
            .GetTransform()
            .Stretch();
        block.Add<Button>().onClick.Bind([&things, i] { things.SetChapterIndex(i); });
    }
    auto& bar = row.GetObject().Add<shell::CourseBottomBarController>();
    Button& first = *row.GetObject().Children()[1]->Get<Button>();
    row.GetObject().Add<Beginning>().begin = [&bar, &first] {
        bar.Init(shell::ThemeOf("Space"), kChapters);
        first.Click();
    };
}

/// A row of trees along the lower edge.
void AddTrees(Object& half) {
    half.Add<Mask>();
    auto& trees = half.Add("Trees").Add<shell::CoursesBackgroundController>();
    trees.GetTransform().SetPosition({-kHalf.x / 2, 0});
    trees.menuCanvas = half;
    trees.exampleImageObject = *AddPicture(trees, "gallery/tree", 180).Get<Picture>();
    trees.GetObject().Add<Beginning>().begin = [&trees] { trees.SetBackgrounds(5, "gallery/tree"); };
}

/// A gift that a button brings and takes away.
void AddDaily(Object& half) {
    Object& gift = AddPicture(half, "gallery/trophy", 180);
    gift.GetTransform().SetPosition({300, 220}).SetScale(0);
    auto& player = gift.Add<ClipPlayer>();
    player.AddState("Hidden", Clip(0.1).Scale("", {{0, 0}})).On("isOn", "In");
    player.AddState("In", Clip(0.3).Scale("", {{0, 0}, {0.3, 1}})).On("isOff", "Out");
    player.AddState("Out", Clip(0.2).Scale("", {{0, 1}, {0.2, 0}})).AtEnd("Hidden");
    auto& popup = gift.Add<shell::PopupDaily>();
    ui::IconButton(half, {.name = "Daily",
                          .icon = "ui/star",
                          .tone = ui::tone::sun,
                          .onClick = [&popup] { popup.Visible() ? popup.Hide() : popup.Show(); }})
        .GetTransform()
        .SetPosition({-320, 220});
}

void AddCourses(Object& page) {
    Object& half = AddHalf(page, "Courses");
    half.Add<Picture>().SetAlpha(0);
    AddTrees(half);
    AddNumbers(half, AddThings(half));
    AddDaily(half);
    half.Add("Cursor").Add<shell::CursorManager>();
}

/// Where the family is, which vendor it comes from, and what its device speaks.
Row& AddFamily(Object& card) {
    Row& row = ui::AddRow(card, "Family");
    Picture& region = *AddPicture(row, "gallery/ball", 110).Get<Picture>();
    foundation::SetSpriteForRegion(region, {{"US", "gallery/apple"}, {"IL", "gallery/strawberry"}});
    Object& vendor = AddPicture(row, "gallery/key", 110);
    auto& listener = vendor.Add<hub::RightVendorListener>();
    listener.vendorName = "default";
    listener.OnWrongVendor = [&vendor] { vendor.SetActive(false); };
    ui::Text(row, {.name = "DeviceLanguage", .wrap = false})
        .SetText(foundation::LanguageMap::TryGetLanguageBySystem().value_or("?"));
    return row;
}

/// Packing that stops for a question, and can be begun again.
void AddPacking(Object& card) {
    auto& packing = card.Add("Packing").Add<accounts::ResultAnalyzingAnimation>();
    packing.GetTransform().SetSize({848, 340});
    Column& column = packing.GetObject().Add<Column>();
    column.spacing = 30;
    auto& thing = packing.sections.emplace_back("Goals");
    accounts::AddPackedThing(packing, thing, "gallery/balloon");

    Object& place = packing.GetObject().Add("Place");
    place.GetTransform().SetSize({848, 154});
    Row& question = ui::AddRow(place, "Question");
    thing.questionPanel = question.GetObject();
    ui::Text(question, {.text = "Gallery.Pack", .wrap = false});
    thing.yesButton = ui::IconButton(question, {.name = "Yes", .icon = "ui/check", .tone = ui::tone::go});
    thing.noButton = ui::IconButton(question, {.name = "No", .icon = "ui/close", .tone = ui::tone::plain});

    Row& done = ui::AddRow(place, "Done");
    packing.doneSection = done.GetObject();
    ui::Text(done, {.text = "Packing.Done", .wrap = false});
    Button& again = ui::IconButton(done, {.name = "PackAgain", .icon = "ui/refresh"});
    packing.nextButton = again.GetObject();
    again.onClick.Bind([&packing] {
        packing.GetObject().SetActive(false);
        packing.GetObject().SetActive(true);
    });
}

void AskParent(Object& page) {
    auto& question = accounts::AskParentPassword(page);
    question.OnSendClick.Add([&question](auto&) { question.ShakeAnimation(); });
    question.OnForgotPasswordClick.Add([&page, &question] {
        question.closeButton->Click();
        auto& mail = accounts::AskForMail(page);
        mail.OnSend.Add([&mail](auto&) { mail.SetMailSentState(); });
    });
}

void TurnPhone(World& world) {
    if (auto* warning = world.Find<shell::FlipPhoneWarning>()) {
        warning->ToHorizontal->SetActive(false, 0, {});
        warning->ToHorizontal->SetActive(true, warning->panelActiveTime, {});
    }
}

}  // namespace

void AddMakersPage(Object& page) {
    AddCourses(page);
    Column& card = AddCard(page, "Makers");
    Row& family = AddFamily(card);
    ui::IconButton(family, {.name = "AskParent", .icon = "ui/lock", .onClick = [&page] { AskParent(*page.Parent()); }});
    ui::IconButton(family, {.name = "TurnPhone", .icon = "ui/refresh", .tone = ui::tone::calm, .onClick = [&page] {
                                TurnPhone(page.GetWorld());
                            }});
    AddPacking(card);
    for (const Button* button : page.GetAllInChildren<Button>(true))
        button->GetObject().Add<foundation::ButtonDebugger>();
}

}  // namespace app
