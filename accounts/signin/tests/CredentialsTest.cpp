#include "accounts/signin/Credentials.h"

#include <gtest/gtest.h>

#include "accounts/signin/SignInError.h"

namespace accounts {
namespace {

TEST(Credentials, FaultsAreToldInTheOrderOfTheForm) {
    using enum PasswordRule;
    const struct {
        const char *email, *password;
        PasswordRule rule;
        const char* faults;
    } cases[]{
        {"", "", Any, "Email empty, Password empty, "},
        {"dana", "x", Any, "Email invalid, "},
        {"dana@home.org", "x", Any, ""},
        {"dana@home.org", "1234567", EightLetters, "Password lower than 8 characters, "},
        {"dana@home.org", "12345678", EightLetters, ""},
        {"dana@home.org", "סיסמהשל", EightLetters, "Password lower than 8 characters, "},
        {"dana@home.org", "סיסמהשלי", EightLetters, ""},
        {"dana@home.org", "x", EightLetters, "Password lower than 8 characters, "},
        {"dana@home.org", "x", OneLetterToo, ""},
        {"dana@home.org", "xy", OneLetterToo, "Password lower than 8 characters, "},
        {"dana@home.org", "", OneLetterToo, "Password empty, "},
    };
    for (const auto& each : cases) {
        std::string faults;
        for (const CredentialFault fault : FaultsIn(each.email, each.password, each.rule))
            faults += std::string(NameOf(fault)) + ", ";
        EXPECT_EQ(faults, each.faults) << each.email << " / " << each.password;
    }
}

TEST(SignInError, KnowsTheServersWordsAndOnlyThose) {
    using enum SignInError;
    const std::pair<const char*, SignInError> cases[]{
        {"user is not verified", Unverified},
        {"not exist", UserDoesNotExist},
        {"Not exist", Unknown},
        {"This password is entirely numeric", PasswordNumeric},
        {"ensure this field has at least 8 characters.", PasswordNumeric},
        {R"(request error: HTTP status 403)"
         "\n"
         R"(Response{"detail":["Vendor user not verified - Toyshop"]})",
         VendorUnverified},
        {"Too many tries", TooManyTries},
        {"", Unknown},
    };
    for (const auto& [message, error] : cases) EXPECT_EQ(ToErrorType(message), error) << message;
}

}  // namespace
}  // namespace accounts
