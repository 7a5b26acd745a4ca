#include "ui/LanguageText.h"

#include "engine/core/World.h"
#include "engine/data/Text.h"
#include "engine/show/Label.h"

namespace ui {
using engine::ReplaceAll, engine::TextAlign;
namespace {

TextAlign AlignmentFor(Alignment alignment, TextAlign now, bool rightToLeft) {
    switch (alignment) {
        case Alignment::Middle:
            return TextAlign::Center;
        case Alignment::LTR:
            return rightToLeft ? TextAlign::End : TextAlign::Start;
        case Alignment::RTL:
            return rightToLeft ? TextAlign::Start : TextAlign::End;
        case Alignment::Auto:
            break;
    }
    return now;  // the start is where the language begins
}

}  // namespace

std::string MendMarks(std::string text) {
    return ReplaceAll(ReplaceAll(std::move(text), "<b/>", "</b>"), "\u05f4", "\"");
}

std::string ReplaceNotation(std::string text, const std::string& notation, const std::string& replacement) {
    text = ReplaceAll(std::move(text), "<" + notation + ">", replacement);
    return ReplaceAll(std::move(text), ">" + notation + "<", replacement);
}

void LanguageText::OnCreate() {
    GetWorld().System<Language>().onChange.Add(*this, [this] {
        ShowStyle();
        SetTextAutomatic();
    });
    ShowStyle();
    SetTextAutomatic();
}

engine::Label* LanguageText::FindLabel() const { return GetObject().GetInChildren<engine::Label>(true); }

void LanguageText::SetTextAutomatic() {
    if (!DynamicAssign) SetText(identifier);
}

void LanguageText::SetText(const std::string& key) {
    const std::string* text = GetWorld().System<Language>().Find(key);
    if (text && !text->empty()) SetTextRaw(*text);
}

void LanguageText::SetTextRaw(const std::string& text) {
    if (engine::Label* label = FindLabel()) label->SetText(MendMarks(text));
}

void LanguageText::SetAlignment(Alignment alignment) {
    alignment_ = alignment;
    ShowStyle();
}

void LanguageText::DisableRTL(bool center) {
    engine::Label* label = FindLabel();
    if (!label) return;
    engine::TextStyle style = label->Style();
    style.direction = engine::TextDirection::LeftToRight;
    style.align = center ? TextAlign::Center : TextAlign::Start;
    label->SetStyle(style);
}

void LanguageText::ShowStyle() {
    engine::Label* label = FindLabel();
    if (!label) return;
    const Language& language = GetWorld().System<Language>();
    engine::TextStyle style = label->Style();
    style.weight = language.Weight(category, fontType);
    style.align = AlignmentFor(alignment_, style.align, language.RightToLeft());
    label->SetStyle(style);
}

}  // namespace ui
