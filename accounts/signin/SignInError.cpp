#include "accounts/signin/SignInError.h"

#include <algorithm>
#include <iterator>

namespace accounts {
namespace {

using enum SignInError;

constexpr struct {
    const char* message;
    SignInError error;
} kMessages[]{
    {"user is not verified", Unverified},
    {"not exist", UserDoesNotExist},
    {"ensure this field has at least 8 characters.", PasswordNumeric},
    {"user with this email already exists", EmailAlreadyUsed},
    {"This password is too common", PasswordTooCommon},
    {"This password is entirely numeric", PasswordNumeric},
    {"Enter a valid email address.", EmailInvalid},
    {"Too many tries", TooManyTries},
};

}  // namespace

const char* NameOf(SignInError error) {
    switch (error) {
        case Unknown:
            return "Unknown";
        case EmailAlreadyUsed:
            return "EmailAlreadyUsed";
        case PasswordTooCommon:
            return "PasswordTooCommon";
        case PasswordNumeric:
            return "PasswordNumeric";
        case EmailInvalid:
            return "EmailInvalid";
        case UserDoesNotExist:
            return "UserDoesNotExist";
        case Unverified:
            return "Unverified";
        case VendorUnverified:
            return "VendorUnverified";
        case TooManyTries:
            return "TooManyTries";
    }
    return "Unknown";
}

SignInError ToErrorType(const std::string& message) {
    // The vendor's name follows.
    if (message.find("Vendor user not verified") != std::string::npos) return VendorUnverified;
    const auto* known = std::ranges::find_if(kMessages, [&](const auto& each) { return message == each.message; });
    return known == std::end(kMessages) ? Unknown : known->error;
}

}  // namespace accounts
