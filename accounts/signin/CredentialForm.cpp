#include "accounts/signin/CredentialForm.h"

#include <algorithm>
#include <iterator>

#include "accounts/signin/FormParts.h"
#include "engine/core/World.h"
#include "ui/Fields.h"
#include "ui/InputFieldSequencer.h"

namespace accounts {
namespace {

using enum SignInError;

constexpr float kPlace = 182;  // a field, and room for what is wrong with it

constexpr struct Refusal {
    SignInError error;
    bool isAboutMail;
    const char* text;
} kRefusals[]{
    {Unknown, true, "SignUp.BadLoginGeneralNotice"},
    {EmailAlreadyUsed, true, "User.Credentials.BadEmail.Used"},
    {EmailInvalid, true, "User.Credentials.BadEmail.NotValid"},
    {PasswordTooCommon, false, "User.Credentials.BadPassword.TooCommon"},
    {PasswordNumeric, false, "Login.ParentLogin.LoginPassword8C"},
    {UserDoesNotExist, false, "Login.ParentLogin.BadLoginNotice"},
    {VendorUnverified, false, "Login.ParentLogin.BadLoginNotice"},
    {TooManyTries, false, "Login.TooManyTries"},
};

const Refusal& RefusalFor(SignInError error) {
    const auto* found = std::ranges::find(kRefusals, error, &Refusal::error);
    return found == std::end(kRefusals) ? kRefusals[0] : *found;
}

}  // namespace

std::vector<CredentialFault> CredentialForm::Validate(PasswordRule rule) {
    const std::vector<CredentialFault> faults = FaultsIn(Mail(), Password(), rule);
    std::string aboutMail, aboutPassword;
    for (const CredentialFault fault : faults) (IsAboutEmail(fault) ? aboutMail : aboutPassword) = TextOf(fault);
    Show(aboutMail, aboutPassword);
    return faults;
}

void CredentialForm::ShowError(SignInError error) {
    const Refusal& refusal = RefusalFor(error);
    if (refusal.isAboutMail) return Show(refusal.text, "");
    Show("", refusal.text);
    passwordInput->Select();
}

void CredentialForm::HideFaults() { Show("", ""); }

void CredentialForm::Clear() {
    mailInput->SetText("");
    ForgetPassword();
    HideFaults();
}

void CredentialForm::Show(const std::string& aboutMail, const std::string& aboutPassword) {
    ui::ShowFault(*mailInput, aboutMail);
    ui::ShowFault(*passwordInput, aboutPassword);
}

const char* TextOf(SignInError error) { return RefusalFor(error).text; }

CredentialForm& AddCredentialForm(engine::Object& column, float width) {
    const engine::BuildScope building(column.GetWorld());
    CredentialForm& form = column.Add<CredentialForm>();
    form.mailInput =
        ui::TextField(AddPlace(column, {width, kPlace}),
                      {.name = "Mail", .hint = "Login.Mail", .icon = "ui/mail", .blanks = false, .width = width});
    form.passwordInput = ui::TextField(
        AddPlace(column, {width, kPlace}),
        {.name = "Password", .hint = "Login.Password", .icon = "ui/lock", .secret = true, .width = width});
    auto& sequencer = column.Add<ui::InputFieldSequencer>();
    sequencer.inputFields = {form.mailInput, form.passwordInput};
    sequencer.OnFinish.Bind([&form](const auto&) { form.onFinish.Raise(); });
    return form;
}

}  // namespace accounts
