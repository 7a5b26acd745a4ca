#include "app/scenes/gallery/Pages.h"
#include "backend/speech/TTSController.h"
#include "engine/show/Label.h"
#include "shell/speech/TTSButton.h"
#include "ui/Labels.h"
#include "ui/Panels.h"

namespace app {
using namespace engine;
namespace {

void AddStory(Object& page) {
    Column& card = AddCard(page, "Story");
    AddPicture(card, "gallery/owl", 200);
    Label& story = ui::Text(card, {.text = "Gallery.Story", .align = TextAlign::Center});
    shell::AddTTSToCorner(card.GetObject(), story);
}

void AddSentences(Object& page) {
    Column& card = AddCard(page, "Sentences");
    const struct {
        const char *picture, *text;
    } animals[]{{"gallery/monkey", "Gallery.Monkey"},
                {"gallery/rabbit", "Gallery.Rabbit"},
                {"gallery/turtle", "Gallery.Turtle"}};
    for (const auto& [picture, text] : animals) {
        Row& row = ui::ListRow(card, {.icon = picture, .text = text});
        shell::AddTTSButton(row, *row.GetObject().GetInChildren<Label>(true));
    }
}

}  // namespace

void AddReadingPage(Object& page) {
    AddStory(page);
    AddSentences(page);
}

}  // namespace app
