#include "games/english/falling/FallingObject.h"

#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "games/english/lesson/EnglishText.h"
#include "games/english/widgets/Words.h"
#include "ui/Picture.h"
#include "ui/Slab.h"

namespace english {
using namespace engine;
namespace {

constexpr float kCard = 104, kWordWidth = 190;

}  // namespace

void FallingObject::Activate(int index, const std::string& answer, FallingRound::Variant variant,
                             const VocabularyResource& vocabulary) {
    answerIndex = index;
    const bool isPicture = variant == FallingRound::Variant::Pictures, isWord = variant == FallingRound::Variant::Words;
    const float width = isWord ? kWordWidth : kCard;
    displayImage->GetTransform().SetSize({width, isWord ? 84 : kCard});
    displayText->GetObject().SetActive(!isPicture);
    displayText->SetText(isWord ? ToTitle(answer) : answer);
    displayText->GetTransform().SetSize({width - 20, 84});
    picture->SetActive(isPicture);
    if (isPicture) ShowWordPicture(*picture, vocabulary, answer);
    ShowCard(false);
    GetObject().SetActive(true);
}

void FallingObject::ShowWrong() { ShowCard(true); }

void FallingObject::ShowCard(bool wrong) {
    const Paint& paint = PaintOf(answerIndex);
    parachute->SetColor(paint.light);
    const Color face = wrong ? Color::Hex(0xff9a86) : ui::color::paper;
    displayImage->SetLook({.top = face,
                           .low = face,
                           .edge = wrong ? ui::color::coral : paint.lip,
                           .lip = 6,
                           .radius = 26,
                           .shadow = 0.15f});
}

FallingObject& AddFallingObject(Object& field) {
    Object& object = field.Add("FallingObject");
    FallingObject& item = object.Add<FallingObject>();
    item.parachute = ui::Picture(object, "cat/parachute", {.position = {0, 86}, .width = 130});
    Object& card = object.Add("Card");
    item.displayImage = card.Add<ui::Slab>();
    item.displayImage->touchable = false;
    Object& picture = card.Add("Picture");
    picture.GetTransform().SetPosition({0, 3}).SetSize({78, 78});
    item.picture = picture;
    item.displayText = AddWords(
        card, "",
        {.name = "Words", .size = 54, .font = ui::FontType::Black, .align = TextAlign::Center, .smallestSize = 26});
    item.displayText->GetTransform().SetPosition({0, 3});
    object.SetActive(false);
    return item;
}

}  // namespace english
