#include "accounts/family/DeleteChildPopup.h"

#include "accounts/family/Questions.h"
#include "accounts/signin/CredentialForm.h"
#include "accounts/signin/FormParts.h"
#include "engine/core/World.h"
#include "engine/show/Group.h"
#include "engine/show/Label.h"
#include "engine/widgets/Button.h"
#include "foundation/language/Translations.h"
#include "ui/Buttons.h"
#include "ui/Fields.h"
#include "ui/Panels.h"

namespace accounts {
using namespace engine;

void DeleteChildPopup::Confirm() {
    if (password->Text().empty()) return ShowFault("Login.ParentLogin.PasswordNotice");
    ui::ShowFault(*password, "");
    popup->sheet->Get<Group>()->interactive = false;
    OnCheckPassword.Raise(password->Text());
}

void DeleteChildPopup::Refuse(SignInError error) {
    popup->sheet->Get<Group>()->interactive = true;
    password->SetText("");
    ShowFault(error == SignInError::UserDoesNotExist ? "DeleteChild.WrongPassword" : TextOf(error));
    password->Select();
}

void DeleteChildPopup::ShowFault(const std::string& text) { ui::ShowFault(*password, text); }

DeleteChildPopup& OpenDeleteChild(Object& page, const std::string& name) {
    constexpr char kTitle[] = "DeleteChild.Title";
    BuildScope building(page.GetWorld());
    ui::Popup& popup =
        MakePassingPopup(page, {.name = "DeleteChildQuestion", .title = kTitle, .text = "DeleteChild.Text"});
    auto& question = popup.GetObject().Add<DeleteChildPopup>();
    question.popup = popup;
    question.password = ui::TextField(
        *popup.sheet, {.name = "Password", .hint = "Login.Password", .icon = "ui/lock", .secret = true, .width = 752});
    Object& ways = ui::AddRow(*popup.sheet, "Answers");
    AddCancelButton(ways).onClick.Add(popup, &ui::Popup::Close);
    Button& yes = ui::Button(
        ways,
        {.name = "Yes", .text = "DeleteChild.Yes", .icon = "ui/bin", .tone = ui::tone::stop, .onClick = [&question] {
             question.Confirm();
         }});
    PressOnReturn(*question.password, yes);
    popup.Open();
    foundation::Extensions::SetTextTranslationByKey(popup.Title(), kTitle, name);
    question.password->Select();
    return question;
}

}  // namespace accounts
