#include "app/scenes/gallery/Pages.h"
#include "engine/core/World.h"
#include "engine/layout/Grid.h"
#include "ui/Buttons.h"
#include "ui/Choices.h"
#include "ui/CodeBoxes.h"
#include "ui/Fields.h"
#include "ui/Labels.h"
#include "ui/SoundEffects.h"

namespace app {
using namespace engine;
namespace {

/// What parents fill in: a field that says what is missing, boxes to tick, and the code from a mail.
void AddParents(Object& page) {
    Column& card = AddCard(page, "Parents");
    card.spacing = 24;
    engine::TextField& mail = ui::TextField(
        card, {.name = "Mail", .hint = "Gallery.MailHint", .icon = "ui/mail", .blanks = false, .width = 788});
    mail.onEndEdit.Add(mail, [&mail](const std::string& text) {
        ui::ShowFault(mail, text.empty() || text.find('@') != text.npos ? "" : "Gallery.MailFault");
    });
    ui::CheckBox(card, {.name = "Terms", .text = "Gallery.Terms", .on = true});
    ui::CodeBoxes& code = ui::Code(card);
    code.onFull.Bind([&code](const std::string&) { ui::ShakeHead(code); });
}

/// A sum with four answers: wrong ones shake their heads.
void AddSum(Object& page) {
    Column& card = AddCard(page, "Sum");
    ui::Text(card, {.name = "Question",
                    .text = "7 × 8 = ?",
                    .size = 110,
                    .font = ui::FontType::Black,
                    .wrap = false,
                    .direction = TextDirection::LeftToRight});
    Object& answers = card.GetObject().Add("Answers");
    Grid& grid = answers.Add<Grid>();
    grid.cell = {378, 168};
    grid.columns = 2;
    grid.spacing = 32;
    grid.fitWidth = grid.fitHeight = true;
    for (const char* number : {"54", "56", "48", "63"}) {
        engine::Button& answer = ui::AnswerButton(answers, {.name = number, .text = number, .width = grid.cell.x});
        const bool right = std::string(number) == "56";
        answer.onClick.Bind(answer, [&answer, right] {
            if (!right) return ui::ShakeHead(answer);
            answer.GetWorld().System<ui::SoundEffects>().Play("ui/success");
        });
    }
}

}  // namespace

void AddAnswerPage(Object& page) {
    AddParents(page);
    AddSum(page);
}

}  // namespace app
