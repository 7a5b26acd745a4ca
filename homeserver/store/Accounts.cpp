#include "homeserver/store/Accounts.h"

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

}  // namespace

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

void Accounts::SetPasswordHash(std::int64_t parent, const std::string& hash) {
    database_.Run("UPDATE parents SET password = ? WHERE id = ?", {hash, parent});
}

std::string Accounts::PasswordHash(std::int64_t parent) {
    const auto rows = database_.Run("SELECT password FROM parents WHERE id = ?", {parent});
    return rows.empty() ? "" : rows.front().Text(0);
}

}  // namespace homeserver
