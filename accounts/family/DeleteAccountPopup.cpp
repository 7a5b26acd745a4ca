#include "accounts/family/DeleteAccountPopup.h"

#include "accounts/family/Questions.h"
#include "accounts/signin/CredentialForm.h"
#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/show/Group.h"
#include "engine/show/Label.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Toggle.h"
#include "ui/Buttons.h"
#include "ui/Fields.h"
#include "ui/Labels.h"
#include "ui/Panels.h"
#include "ui/Popup.h"

namespace accounts {
using namespace engine;
namespace {

constexpr float kWidth = 792;

Object& AddPanel(Object& sheet, const std::string& name, const std::string& text) {
    Object& panel = sheet.Add(name);
    panel.GetTransform().SetSize({kWidth, 100});
    Column& column = panel.Add<Column>();
    column.spacing = 28;
    column.fitHeight = true;
    ui::Text(panel, {.text = text, .size = ui::size::small, .align = TextAlign::Center});
    return panel;
}

Button& AddChoice(Object& panel, ui::Popup& popup, const ui::ButtonOptions& goOn) {
    Object& row = ui::AddRow(panel, "Answers");
    AddCancelButton(row).onClick.Add(popup, &ui::Popup::Close);
    return ui::Button(row, goOn);
}

}  // namespace

void DeleteAccountPopup::OnCreate() {
    approveToggle->onChange.Add(*this, [this](bool on) { approveButton->SetInteractable(on); });
    continueButton->onClick.Add(*this, [this] {
        if (!form->Validate(PasswordRule::Any).empty()) return;
        SetWaiting(true);
        OnContinueClick.Raise();
    });
    form->onFinish.Bind(*this, [this] { continueButton->Click(); });
    approveButton->onClick.Add(*this, [this] {
        SetWaiting(true);
        OnApproveDeleteClick.Raise();
    });
    endButton->onClick.Add(*this, [this] {
        SetWaiting(true);
        OnResetApp.Raise();
    });
}

void DeleteAccountPopup::Init() {
    popup->Open();
    form->Clear();
    approveToggle->SetSilently(false);
    approveButton->SetInteractable(false);
    failure->SetActive(false);
    ShowPanel(infoPanel);
}

std::string DeleteAccountPopup::Mail() const { return form->Mail(); }
const std::string& DeleteAccountPopup::Password() const { return form->Password(); }

void DeleteAccountPopup::ApproveToContinue() {
    form->Clear();
    ShowPanel(deletePanel);
}

void DeleteAccountPopup::Refuse(SignInError error) {
    SetWaiting(false);
    form->ShowError(error);
}

void DeleteAccountPopup::ShowDeleted(bool deleted) {
    if (deleted) return ShowPanel(endPanel);
    SetWaiting(false);
    failure->SetActive(true);
}

void DeleteAccountPopup::ShowPanel(const Ref<Object>& shown) {
    for (const auto& panel : {infoPanel, deletePanel, endPanel}) panel->SetActive(panel == shown);
    SetWaiting(false);
}

void DeleteAccountPopup::SetWaiting(bool waiting) { popup->sheet->Get<Group>()->interactive = !waiting; }

DeleteAccountPopup& AddDeleteAccountPopup(Object& page) {
    BuildScope building(page.GetWorld());
    ui::Popup& popup = ui::MakePopup(page, {.name = "DeleteAccount", .title = "DeleteAccount.Title"});
    popup.sheet->GetTransform().SetSize({920, 100});
    DeleteAccountPopup& deletion = popup.GetObject().Add<DeleteAccountPopup>();
    deletion.popup = popup;

    Object& info = AddPanel(*popup.sheet, "WhoIsIt", "DeleteAccount.WhoIsIt");
    deletion.infoPanel = info;
    deletion.form = AddCredentialForm(info, kWidth);
    deletion.continueButton = AddChoice(info, popup, {.name = "Continue", .text = "DeleteAccount.Continue"});

    Object& approval = AddPanel(*popup.sheet, "Approval", "DeleteAccount.Warning");
    deletion.deletePanel = approval;
    deletion.approveToggle = ui::CheckBox(approval, {.name = "Approve", .text = "DeleteAccount.Approve"});
    deletion.failure = ui::Text(approval, {.name = "Failure",
                                           .text = "DeleteAccount.Failed",
                                           .size = ui::size::small,
                                           .font = ui::FontType::Bold,
                                           .color = ui::color::coral,
                                           .align = TextAlign::Center})
                           .GetObject();
    deletion.approveButton = AddChoice(
        approval, popup, {.name = "Delete", .text = "DeleteAccount.Delete", .icon = "ui/bin", .tone = ui::tone::stop});

    Object& end = AddPanel(*popup.sheet, "Deleted", "DeleteAccount.Done");
    deletion.endPanel = end;
    deletion.endButton = ui::Button(end, {.name = "End", .text = "DeleteAccount.End"});
    return deletion;
}

}  // namespace accounts
