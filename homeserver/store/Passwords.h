#pragma once

#include <map>
#include <string>
#include <utility>

namespace homeserver {

/// Cheap ones are hashed in no time and guessed as fast: for tests.
std::string HashPassword(const std::string& password, bool cheap);

/// Hashes the passwords of one request. This is slow on purpose, and others shouldn't have to wait: the first time that
/// an answer needs a hash it ends with Wanted. Once all that it changed is undone and the store is free for others,
/// Work makes the hash, and the request is answered from the beginning.
class Passwords final {
public:
    struct Wanted {};

    explicit Passwords(bool cheap) : cheap_(cheap) {}

    const std::string& Hash(const std::string& password);
    bool Fits(const std::string& password, const std::string& hash);

    void Work();

private:
    const bool cheap_;
    std::string wanted_, wantedHash_;  // a password, and the hash that it may fit
    std::map<std::string, std::string> hashes_;
    std::map<std::pair<std::string, std::string>, bool> fits_;
};

/// The reason in the words that the client knows; empty for a good password.
std::string WhyRefused(const std::string& password);

}  // namespace homeserver
