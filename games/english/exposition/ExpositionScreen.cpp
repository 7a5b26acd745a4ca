#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "games/english/exposition/ExpositionLogic.h"
#include "games/english/exposition/VocabBlock.h"
#include "games/english/flow/MinigameServices.h"
#include "games/english/lesson/EnglishText.h"
#include "games/english/lesson/MinigamesJsonParser.h"
#include "games/english/widgets/Cat.h"
#include "games/english/widgets/Screen.h"
#include "ui/Buttons.h"
#include "ui/Page.h"

namespace english {
using namespace engine;

MinigameLogic& BuildExposition(Object& screen, MinigameServices& services, const MinigameInfo& info) {
    constexpr float kFirst = -378, kStep = 370, kHeight = 42;
    ui::Backdrop(screen, true);
    Object& board = AddBoard(screen);
    ExpositionLogic& game = AddLogic<ExpositionLogic>(screen, services, info);
    game.cat = AddCat(board, "welcome", {-765, -450}, 450);
    // A few cards stand in the middle of the room.
    const auto count = int(info.parameters.size());
    const float first = kFirst + kStep * float(4 - count) / 2;
    for (int i = 0; i < count; ++i) {
        // A colon in the sentence belongs to it.
        auto fields = SplitFirst(info.parameters[std::size_t(i)].stringParam, MinigamesJsonParser::QA_SEPARATOR, 3);
        fields.resize(3);
        VocabBlock& card = AddVocabBlock(board, services.Vocabulary(), {fields[0], fields[1], fields[2]}, i);
        card.GetTransform().SetPosition({first + kStep * float(i), kHeight});
        game.AddCard(card);
    }
    game.continueButton = ui::LargeButton(board, {.name = "Continue",
                                                  .text = "English.ContinueButton",
                                                  .tone = ui::tone::go,
                                                  .width = 500,
                                                  .sound = "",
                                                  .onClick = [&game] { game.Continue(); }});
    game.continueButton->GetTransform().SetPosition({177, -400});
    game.continueButton->SetInteractable(false);
    AddHint(board, services, [&game] { game.ShowWelcome(); });
    return game;
}

}  // namespace english
