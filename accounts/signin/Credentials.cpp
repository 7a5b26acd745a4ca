#include "accounts/signin/Credentials.h"

#include <algorithm>

#include "engine/data/Text.h"
#include "foundation/helpers/Extensions.h"

namespace accounts {
namespace {

constexpr int kShortestPassword = 8;

/// An emoji counts as two.
int CountLetters(const std::string& text) {
    const auto beginsEmoji = [](unsigned char byte) { return byte >= 0xf0; };
    return engine::CountLetters(text) + int(std::ranges::count_if(text, beginsEmoji));
}

bool IsTooShort(const std::string& password, PasswordRule rule) {
    const int letters = CountLetters(password);
    if (rule == PasswordRule::Any || letters >= kShortestPassword) return false;
    return rule == PasswordRule::EightLetters || letters > 1;
}

}  // namespace

std::vector<CredentialFault> FaultsIn(const std::string& email, const std::string& password, PasswordRule rule) {
    using enum CredentialFault;
    std::vector<CredentialFault> faults;
    if (email.empty())
        faults.push_back(EmailEmpty);
    else if (!foundation::Extensions::IsEmailAddress(email))
        faults.push_back(EmailInvalid);
    if (password.empty())
        faults.push_back(PasswordEmpty);
    else if (IsTooShort(password, rule))
        faults.push_back(PasswordTooShort);
    return faults;
}

bool IsAboutEmail(CredentialFault fault) {
    return fault == CredentialFault::EmailEmpty || fault == CredentialFault::EmailInvalid;
}

const char* TextOf(CredentialFault fault) {
    using enum CredentialFault;
    switch (fault) {
        case EmailEmpty:
            return "Login.ParentLogin.EmailNotice";
        case EmailInvalid:
            return "User.Credentials.BadEmail.NotValid";
        case PasswordEmpty:
            return "Login.ParentLogin.PasswordNotice";
        case PasswordTooShort:
            break;
    }
    return "Login.ParentLogin.LoginPassword8C";
}

const char* NameOf(CredentialFault fault) {
    using enum CredentialFault;
    switch (fault) {
        case EmailEmpty:
            return "Email empty";
        case EmailInvalid:
            return "Email invalid";
        case PasswordEmpty:
            return "Password empty";
        case PasswordTooShort:
            break;
    }
    return "Password lower than 8 characters";
}

}  // namespace accounts
