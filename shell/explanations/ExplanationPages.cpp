#include "shell/explanations/ExplanationPages.h"

#include "backend/content/InstructionInfo.h"
#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Toggle.h"
#include "shell/explanations/PictureGroup.h"
#include "shell/explanations/games/MicroGame.h"
#include "shell/speech/TTSButton.h"
#include "ui/Buttons.h"
#include "ui/Labels.h"
#include "ui/Panels.h"

namespace shell {
using namespace engine;
using backend::InstructionInfo;
namespace {

void AddReadAloud(Object& page, Label& words) {
    AddTTSButton(page, words).GetTransform().SetAnchor({0, 1}).SetPosition({112, -112});
}

struct Words {
    Vec2 position, room;
    float size = 60;
    ui::FontType font = ui::FontType::Regular;
};

void AddWords(Object& page, const std::string& text, const Words& words) {
    Label& label = ui::Text(page, {.text = text,
                                   .size = words.size,
                                   .font = words.font,
                                   .align = TextAlign::Center,
                                   .smallestSize = ui::size::small});
    label.GetTransform().SetPosition(words.position).SetSize(words.room);
    AddReadAloud(page, label);
}

}  // namespace

void FillExplanationPage(Object& page, const InstructionInfo& info) {
    BuildScope building(page.GetWorld());
    if (info.instType == InstructionInfo::InstructionType::StudyBuddy) {
        Object& bubble = ui::SpeechBubble(page, info.body, 860);
        bubble.GetTransform().SetAnchor({0, 0.5f}).SetPosition({70, -200});
        return AddReadAloud(page, *bubble.GetInChildren<Label>(true));
    }
    if (info.instructionImage.empty()) return AddWords(page, info.body, {{}, {880, 560}, 72});
    AddPictures(page, info.instructionImage, {0, 150}, {840, 350});
    AddWords(page, info.body, {{20, -196}, {1020, 260}});
}

void FillPlayPage(Object& page, const InstructionInfo& info, std::function<void()> onPlay) {
    BuildScope building(page.GetWorld());
    if (!info.instructionImage.empty()) AddPictures(page, info.instructionImage, {0, 204}, {840, 250});
    AddWords(page, info.body, {{20, -34}, {1020, 190}});
    Button& play =
        ui::Button(page, {.name = "PlayLesson", .text = "Explanation.Play", .icon = "ui/play", .tone = ui::tone::go});
    play.GetTransform().SetPosition({0, -240});
    play.onClick.Bind([&play, onPlay = std::move(onPlay)] {
        play.SetInteractable(false);
        onPlay();
    });
}

MicroGame& FillQuestionPage(Object& page, const InstructionInfo& info) {
    BuildScope building(page.GetWorld());
    AddWords(page, info.body, {{66, 242}, {870, 180}, 66, ui::FontType::Bold});
    return AddMicroGame(page, info);
}

}  // namespace shell
