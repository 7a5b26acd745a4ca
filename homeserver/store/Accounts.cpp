#include "homeserver/store/Accounts.h"

#include <sodium.h>

#include <array>
#include <stdexcept>

#include "homeserver/store/Database.h"

namespace homeserver {
namespace {

Parent ReadParent(const Row& row) {
    return {.id = row.Number(0),
            .email = row.Text(1),
            .verified = row.Number(2) != 0,
            .userType = row.Text(3),
            .isTester = row.Number(4) != 0,
            .distinctId = row.Text(5),
            .country = row.Text(6),
            .language = row.Text(7),
            .tag = row.Text(8),
            .organisation = row.Text(9)};
}

std::string Hash(const std::string& password, bool cheap) {
    std::array<char, crypto_pwhash_STRBYTES> hash;
    const auto effort = cheap ? crypto_pwhash_OPSLIMIT_MIN : crypto_pwhash_OPSLIMIT_INTERACTIVE;
    const auto memory = cheap ? crypto_pwhash_MEMLIMIT_MIN : crypto_pwhash_MEMLIMIT_INTERACTIVE;
    if (crypto_pwhash_str(hash.data(), password.data(), password.size(), effort, memory) != 0)
        throw std::runtime_error("Not enough memory to hash a password.");
    return hash.data();
}

}  // namespace

Accounts::Accounts(Database& database, bool cheapPasswords) : database_(database), cheapPasswords_(cheapPasswords) {
    if (sodium_init() < 0) throw std::runtime_error("This machine has no source of random numbers.");
}

std::optional<Parent> Accounts::Find(const std::string& email) { return Find(email, 0); }

std::optional<Parent> Accounts::Find(std::int64_t id) { return Find("", id); }

std::optional<Parent> Accounts::Find(const std::string& email, std::int64_t id) {
    const auto rows = database_.Run(
        "SELECT id, email, verified, user_type, tester, distinct_id, country, language, tag, organisation "
        "FROM parents WHERE email = ? OR id = ?",
        {email, id});
    if (rows.empty()) return {};
    return ReadParent(rows.front());
}

std::int64_t Accounts::Add(const Parent& parent) {
    database_.Run(
        "INSERT INTO parents (email, password, user_type, tester, distinct_id, country, language, tag, organisation) "
        "VALUES (?, '', ?, ?, ?, ?, ?, ?, ?)",
        {parent.email, parent.userType, parent.isTester, parent.distinctId, parent.country, parent.language, parent.tag,
         parent.organisation});
    return database_.LastId();
}

void Accounts::Update(const Parent& parent) {
    database_.Run("UPDATE parents SET verified = ?, country = ?, language = ? WHERE id = ?",
                  {parent.verified, parent.country, parent.language, parent.id});
}

void Accounts::SetConsent(std::int64_t parent, const std::string& consent) {
    database_.Run("UPDATE parents SET consent = ? WHERE id = ?", {consent, parent});
}

void Accounts::Delete(std::int64_t parent) { database_.Run("DELETE FROM parents WHERE id = ?", {parent}); }

void Accounts::SetPassword(std::int64_t parent, const std::string& password) {
    database_.Run("UPDATE parents SET password = ? WHERE id = ?", {Hash(password, cheapPasswords_), parent});
}

bool Accounts::HasPassword(std::int64_t parent) {
    return !database_.Run("SELECT 1 FROM parents WHERE id = ? AND password <> ''", {parent}).empty();
}

bool Accounts::PasswordFits(std::int64_t parent, const std::string& password) {
    const auto rows = database_.Run("SELECT password FROM parents WHERE id = ?", {parent});
    return !rows.empty() &&
           crypto_pwhash_str_verify(rows.front().Text(0).c_str(), password.data(), password.size()) == 0;
}

std::string WhyRefused(const std::string& password) {
    static constexpr std::array common = {"password", "password1", "passw0rd", "iloveyou", "sunshine", "princess",
                                          "football", "baseball",  "superman", "welcome1", "letmein1", "trustno1",
                                          "whatever", "starwars",  "computer", "qwertyui", "qwerty12", "qwerty123",
                                          "1q2w3e4r", "1qaz2wsx",  "abcd1234", "abc12345", "asdfghjk", "aaaaaaaa"};
    const auto letters = std::ranges::count_if(password, [](char byte) { return (byte & 0xC0) != 0x80; });
    if (letters < 8) return "Ensure this field has at least 8 characters.";
    if (std::ranges::find(common, password) != common.end()) return "This password is too common.";
    if (password.find_first_not_of("0123456789") == std::string::npos) return "This password is entirely numeric.";
    return "";
}

}  // namespace homeserver
