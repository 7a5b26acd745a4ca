#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace homeserver {

class Database;

struct Parent {
    std::int64_t id = 0;
    std::string email;
    bool verified = false;  // has shown a code that was sent to the address
    std::string userType = "p";
    bool isTester = false;
    std::string distinctId;
    std::string country;
    std::string language;
    std::string tag;
    std::string organisation;  // a teacher's school, or the vendor who has to confirm the account

    bool IsTeacher() const { return userType == "t"; }
};

/// The parents and their passwords.
class Accounts final {
public:
    /// Cheap passwords are hashed in no time and guessed as fast: for tests.
    Accounts(Database& database, bool cheapPasswords);

    std::optional<Parent> Find(const std::string& email);
    std::optional<Parent> Find(std::int64_t id);

    /// Returns the id. Until a password is set, none fits.
    std::int64_t Add(const Parent& parent);
    void Update(const Parent& parent);
    void SetConsent(std::int64_t parent, const std::string& consent);
    /// With all children and their progress.
    void Delete(std::int64_t parent);

    void SetPassword(std::int64_t parent, const std::string& password);
    /// An invited parent has none.
    bool HasPassword(std::int64_t parent);
    bool PasswordFits(std::int64_t parent, const std::string& password);

private:
    std::optional<Parent> Find(const std::string& email, std::int64_t id);

    Database& database_;
    bool cheapPasswords_;
};

/// The reason in the words that the client knows; empty for a good password.
std::string WhyRefused(const std::string& password);

}  // namespace homeserver
