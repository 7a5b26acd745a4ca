#include "accounts/signin/FormParts.h"

#include "accounts/signin/CredentialForm.h"
#include "accounts/signin/ResetPasswordFlow.h"
#include "accounts/signin/ReturnKey.h"
#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/show/Label.h"
#include "foundation/links/LinksController.h"
#include "foundation/settings/GlobalSettings.h"
#include "ui/BackKey.h"
#include "ui/Buttons.h"
#include "ui/Fields.h"
#include "ui/Gauges.h"
#include "ui/InputFieldSequencer.h"
#include "ui/Labels.h"
#include "ui/Language.h"
#include "ui/LanguageText.h"
#include "ui/Panels.h"
#include "ui/Popup.h"

namespace accounts {
using namespace engine;
using foundation::GlobalSettings;

void SetTight(Column& card) {
    card.margins = {56, 60, 56, 36};
    card.spacing = 8;
}

Object& AddWaitOverlay(Object& card) {
    Object& overlay = card.Add("Wait");
    overlay.GetTransform().Stretch();
    overlay.Add<LayoutItem>().ignored = true;
    ui::Slab& veil = overlay.Add<ui::Slab>();
    const Color paper = ui::color::paper.WithAlpha(0.7f);
    veil.SetLook(ui::Flat(paper, ui::slab::card.radius));
    ui::Waiting(overlay);
    overlay.SetActive(false);
    return overlay;
}

void ShowLinks(Label& label) {
    const GlobalSettings& settings = GlobalSettings::Current();
    const auto addressOf = [&](GlobalSettings::URL kind) {
        return settings.TryGetURL(kind).value_or(foundation::LinksController::kPrivacyPolicy);
    };
    auto& keeper = *label.GetObject().Get<ui::LanguageText>();
    keeper.DynamicAssign = true;
    std::string text = label.GetWorld().System<ui::Language>().TextOf(keeper.identifier);
    text = ui::ReplaceNotation(text, "termsAddress", addressOf(GlobalSettings::URL::terms));
    keeper.SetTextRaw(ui::ReplaceNotation(text, "privacyAddress", addressOf(GlobalSettings::URL::privacyPolicy)));
}

Object& AddPlace(Object& parent, Vec2 size) {
    Object& place = parent.Add("Place");
    place.GetTransform().SetSize(size);
    place.Add<Column>();
    return place;
}

Object& AddRow(Object& parent, float spacing, float roomBelow) {
    Row& row = ui::AddRow(parent, "Row", spacing);
    row.margins.bottom = roomBelow;
    return row;
}

void PressOnReturn(TextField& field, Button& button) {
    auto& sequencer = field.GetObject().Add<ui::InputFieldSequencer>();
    sequencer.inputFields = {field};
    sequencer.OnFinish.Bind(button, [&button](const auto&) { button.Click(); });
}

Label& AddNotice(Object& parent, const char* name, const char* text) {
    return ui::Text(parent, {.name = name, .text = text, .size = ui::size::small, .align = TextAlign::Center});
}

ui::Popup& AddResetPassword(Object& page, CredentialForm& login) {
    ui::Popup& popup =
        ui::MakePopup(page, {.name = "ResetPassword", .title = "Login.Reset.Title", .text = "Login.Reset.Text"});
    Object& sheet = *popup.sheet;
    sheet.GetTransform().SetPosition({0, 330});  // above the device's keyboard
    auto& reset = popup.GetObject().Add<ResetPasswordFlow>();
    reset.popup = popup;
    reset.login = login;
    reset.mailInput = ui::TextField(
        sheet, {.name = "ResetMail", .hint = "Login.Mail", .icon = "ui/mail", .blanks = false, .width = 752});
    reset.requestImage = ui::Waiting(sheet, 90);
    reset.successImage = AddNotice(sheet, "Sent", "Login.Reset.Sent").GetObject();
    Object& row = AddRow(sheet, 28);
    reset.returnButton =
        ui::IconButton(row, {.name = "CloseReset", .icon = "ui/back", .tone = ui::tone::plain, .sound = "ui/back"});
    reset.resetPasswordButton =
        ui::Button(row, {.name = "Reset", .text = "Login.Reset.Send", .tone = ui::tone::go, .width = 560});
    reset.returnButton->GetObject().Add<ui::BackKey>();
    PressOnReturn(*reset.mailInput, *reset.resetPasswordButton);
    return popup;
}

ui::Popup& AddNoticePopup(Object& page, const char* name, const char* text) {
    ui::Popup& popup = ui::MakePopup(page, {.name = name, .text = text});
    Button& close = ui::Button(*popup.sheet, {.name = "CloseNotice", .text = "Errors.Okay", .tone = ui::tone::go});
    close.onClick.Bind(popup, &ui::Popup::Close);
    close.GetObject().Add<ui::BackKey>();
    close.GetObject().Add<ReturnKey>();
    return popup;
}

}  // namespace accounts
