#include "accounts/feedback/KidFeedbackStep.h"

#include "engine/core/World.h"
#include "engine/layout/Grid.h"
#include "engine/layout/Line.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextField.h"
#include "shell/speech/TTSButton.h"
#include "ui/Buttons.h"
#include "ui/Choices.h"
#include "ui/Fields.h"
#include "ui/Labels.h"
#include "ui/Panels.h"
#include "ui/Picture.h"
#include "ui/SelectableElementBase.h"

namespace accounts {
using namespace engine;
namespace {

constexpr float kWidth = 1184;
constexpr int kFavourites = 3;
constexpr struct FavoriteData {
    const char *option, *picture;
} kFavs[]{{"Animals", "panda"},    {"Space", "rocket"},       {"Numbers", "abacus"},   {"Robots", "robot"},
          {"Dinosaurs", "t-rex"},  {"Stories", "open-book"},  {"Music", "drum"},       {"Drawing", "artist-palette"},
          {"Cooking", "pancakes"}, {"Sports", "soccer-ball"}, {"Plants", "sunflower"}, {"Riddles", "puzzle-piece"}};

Object& AddStep(Object& sheet, const std::string& name, const std::string& title) {
    Object& step = sheet.Add(name);
    step.GetTransform().SetSize({kWidth, 100});
    Column& column = step.Add<Column>();
    column.spacing = 32;
    column.fitHeight = true;
    Label& words = ui::Text(step, {.name = "Title",
                                   .text = title,
                                   .size = ui::size::heading,
                                   .font = ui::FontType::Black,
                                   .align = TextAlign::Center});
    shell::AddTTSToCorner(step, words);
    return step;
}

Picture& AddSlot(Object& slots) {
    Object& slot = slots.Add("Slot");
    slot.GetTransform().SetSize({132, 132});
    ui::SlabLook look = ui::slab::field;
    look.radius = 66;
    slot.Add<ui::Slab>().SetLook(look);
    return ui::Picture(slot, "", {.name = "Favourite", .box = {100, 100}});
}

}  // namespace

void KidFeedbackStep::OnCreate() {
    continueButton->onClick.Add(*this, [this] {
        continueButton->SetInteractable(false);
        OnStepEnd.Raise();
    });
}

void ScoreAndContentStep::OnCreate() {
    KidFeedbackStep::OnCreate();
    for (const Score& score : scoreSelectables)
        score.element->OnSelect.Add(*this, [this] { continueButton->SetInteractable(true); });
}

void ScoreAndContentStep::EnterStep() {
    contentInput->SetText("");
    for (const Score& score : scoreSelectables) score.element->Unselect();
    continueButton->SetInteractable(false);
}

void ScoreAndContentStep::Tell(shell::KidFeedbackInfo& info) const {
    for (const Score& score : scoreSelectables)
        if (score.element->Selected()) info.KidScoreFeedback = score.value;
    info.KidTextFeedback = contentInput->Text().empty() ? "No text added." : contentInput->Text();
}

void FavSubjectsStep::OnCreate() {
    KidFeedbackStep::OnCreate();
    for (int i = 0; i < int(options.size()); ++i) {
        ui::SelectableElementBase& element = *options[std::size_t(i)].element;
        element.OnSelect.Add(*this, [this, i] {
            selections_.Push(i);
            ShowSelections();
        });
        element.OnUnselect.Add(*this, [this, i] {
            selections_.Remove(i);
            ShowSelections();
        });
    }
}

void FavSubjectsStep::EnterStep() {
    for (const Option& option : options) option.element->Unselect();
    ShowSelections();
}

void FavSubjectsStep::ShowSelections() {
    for (int i = 0; i < int(favSlots.size()); ++i) {
        Picture& slot = *favSlots[std::size_t(i)];
        slot.GetObject().SetActive(i < selections_.Count());
        if (i < selections_.Count()) slot.SetSprite(options[std::size_t(selections_.Get(i))].picture);
    }
    const bool full = selections_.Count() == int(favSlots.size());
    for (const Option& option : options) option.element->SetInteractable(!full || option.element->Selected());
    continueButton->SetInteractable(full);
}

void FavSubjectsStep::Tell(shell::KidFeedbackInfo& info) const {
    selections_.ForEach([&](int favourite) {
        if (!info.KidSubjectFeedback.empty()) info.KidSubjectFeedback += ", ";
        info.KidSubjectFeedback += options[std::size_t(favourite)].name;
    });
}

ScoreAndContentStep& AddScoreStep(Object& sheet) {
    BuildScope building(sheet.GetWorld());
    Object& object = AddStep(sheet, "ScoreStep", "ChildFeedback.Score.Title");
    ScoreAndContentStep& step = object.Add<ScoreAndContentStep>();
    Row& faces = ui::AddRow(object, "Faces", 36);
    const struct {
        const char* face;
        int value;
    } scores[]{{"yawning", 1}, {"smiling", 3}, {"star-struck", 5}};
    std::vector<ui::SelectableElementBase*> elements;
    for (const auto& [face, value] : scores) {
        elements.push_back(
            &ui::ChoiceTile(faces, {.name = face, .picture = std::string("feedback/") + face, .size = {330, 300}}));
        step.scoreSelectables.push_back({value, elements.back()});
    }
    ui::ChooseOnlyOne(elements);
    step.contentInput = ui::TextField(
        object, {.name = "Words", .hint = "ChildFeedback.Score.Hint", .icon = "ui/pencil", .width = 1062});
    step.continueButton =
        ui::Button(object, {.name = "GoOn", .text = "ChildFeedback.Continue", .icon = "ui/next", .tone = ui::tone::go});
    return step;
}

FavSubjectsStep& AddFavouritesStep(Object& sheet) {
    BuildScope building(sheet.GetWorld());
    Object& object = AddStep(sheet, "FavouritesStep", "ChildFeedback.Favs.Title");
    FavSubjectsStep& step = object.Add<FavSubjectsStep>();
    Object& grid = object.Add("Options");
    Grid& cells = grid.Add<Grid>();
    cells.cell = {184, 212};
    cells.columns = 6;
    cells.spacing = 16;
    cells.fitWidth = cells.fitHeight = true;
    for (const FavoriteData& favourite : kFavs)
        step.options.push_back(
            {favourite.option, std::string("feedback/") + favourite.picture,
             ui::ChoiceTile(grid, {.name = favourite.option,
                                   .picture = std::string("feedback/") + favourite.picture,
                                   .text = std::string("ChildFeedback.Favs.Options.") + favourite.option,
                                   .size = cells.cell,
                                   .canDeselectOnPress = true})});
    Row& foot = ui::AddRow(object, "Foot", 24);
    for (int i = 0; i < kFavourites; ++i) step.favSlots.push_back(AddSlot(foot));
    step.continueButton =
        ui::Button(foot, {.name = "Send", .text = "ChildFeedback.Send", .icon = "ui/check", .tone = ui::tone::go});
    return step;
}

}  // namespace accounts
