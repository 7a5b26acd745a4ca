#include "homeserver/store/Passwords.h"

#include <sodium.h>

#include <algorithm>
#include <array>
#include <stdexcept>

#include "engine/data/Text.h"

namespace homeserver {

std::string HashPassword(const std::string& password, bool cheap) {
    std::array<char, crypto_pwhash_STRBYTES> hash;
    const auto effort = cheap ? crypto_pwhash_OPSLIMIT_MIN : crypto_pwhash_OPSLIMIT_INTERACTIVE;
    const auto memory = cheap ? crypto_pwhash_MEMLIMIT_MIN : crypto_pwhash_MEMLIMIT_INTERACTIVE;
    if (crypto_pwhash_str(hash.data(), password.data(), password.size(), effort, memory) != 0)
        throw std::runtime_error("Not enough memory to hash a password.");
    return hash.data();
}

const std::string& Passwords::Hash(const std::string& password) {
    if (const auto known = hashes_.find(password); known != hashes_.end()) return known->second;
    wanted_ = password;
    wantedHash_.clear();
    throw Wanted();
}

bool Passwords::Fits(const std::string& password, const std::string& hash) {
    if (hash.empty()) return false;
    if (const auto known = fits_.find({password, hash}); known != fits_.end()) return known->second;
    wanted_ = password;
    wantedHash_ = hash;
    throw Wanted();
}

void Passwords::Work() {
    if (wantedHash_.empty())
        hashes_[wanted_] = HashPassword(wanted_, cheap_);
    else
        fits_[{wanted_, wantedHash_}] =
            crypto_pwhash_str_verify(wantedHash_.c_str(), wanted_.data(), wanted_.size()) == 0;
}

std::string WhyRefused(const std::string& password) {
    static constexpr std::array common = {"password", "password1", "passw0rd", "iloveyou", "sunshine", "princess",
                                          "football", "baseball",  "superman", "welcome1", "letmein1", "trustno1",
                                          "whatever", "starwars",  "computer", "qwertyui", "qwerty12", "qwerty123",
                                          "1q2w3e4r", "1qaz2wsx",  "abcd1234", "abc12345", "asdfghjk", "aaaaaaaa"};
    if (engine::CountLetters(password) < 8) return "Ensure this field has at least 8 characters.";
    if (std::ranges::find(common, password) != common.end()) return "This password is too common.";
    if (password.find_first_not_of("0123456789") == std::string::npos) return "This password is entirely numeric.";
    return "";
}

}  // namespace homeserver
