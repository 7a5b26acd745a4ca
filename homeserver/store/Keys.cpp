#include "homeserver/store/Keys.h"

#include <sodium.h>

#include <array>
#include <cstdio>
#include <stdexcept>

#include "homeserver/store/Database.h"

namespace homeserver {
namespace {

constexpr std::int64_t kHour = 3600;
constexpr std::int64_t kYear = 365 * 24 * kHour;
constexpr int kMostMisses = 5;  // for one code

/// The app never renews its tokens by itself, so one that is in use must not end (see Keys::Owner).
std::int64_t Lifetime(KeyKind kind) { return kind == KeyKind::Access || kind == KeyKind::Refresh ? kYear : kHour; }

template <size_t count>
std::string Hexadecimal(const std::array<unsigned char, count>& bytes) {
    std::array<char, 2 * count + 1> text;
    return sodium_bin2hex(text.data(), text.size(), bytes.data(), bytes.size());
}

std::string Fingerprint(const std::string& key) {
    std::array<unsigned char, crypto_generichash_BYTES> hash;
    crypto_generichash(hash.data(), hash.size(), reinterpret_cast<const unsigned char*>(key.data()), key.size(),
                       nullptr, 0);
    return Hexadecimal(hash);
}

/// Two parents may have the same code.
std::string CodeFingerprint(std::int64_t parent, const std::string& code) {
    return Fingerprint(std::to_string(parent) + " " + code);
}

std::string RandomCode() {
    std::array<char, 5> digits;
    std::snprintf(digits.data(), digits.size(), "%04u", randombytes_uniform(10'000));
    return digits.data();
}

}  // namespace

Keys::Keys(Database& database, std::function<std::int64_t()> now)
    : database_(database), now_(std::move(now)), guesses_(database, now_) {
    if (sodium_init() < 0) throw std::runtime_error("This machine has no source of random numbers.");
}

std::string Keys::Make(KeyKind kind, std::int64_t parent) {
    const bool isCode = kind == KeyKind::Code;
    database_.Run("DELETE FROM keys WHERE until < ?", {now_()});
    if (isCode) Withdraw(kind, parent);

    const std::string key = isCode ? RandomCode() : RandomName() + RandomName();
    database_.Run(
        "INSERT INTO keys (kind, fingerprint, parent, until) VALUES (?, ?, ?, ?)",
        {int(kind), isCode ? CodeFingerprint(parent, key) : Fingerprint(key), parent, now_() + Lifetime(kind)});
    return key;
}

bool Keys::HasCode(std::int64_t parent) {
    return !database_
                .Run("SELECT 1 FROM keys WHERE kind = ? AND parent = ? AND until >= ? AND misses < ?",
                     {int(KeyKind::Code), parent, now_(), kMostMisses})
                .empty();
}

std::optional<std::int64_t> Keys::Owner(KeyKind kind, const std::string& key) {
    const std::string fingerprint = Fingerprint(key);
    const auto rows = database_.Run("SELECT parent, until FROM keys WHERE kind = ? AND fingerprint = ? AND until >= ?",
                                    {int(kind), fingerprint, now_()});
    if (rows.empty()) return {};
    if (kind == KeyKind::Access && rows.front().Number(1) < now_() + kYear / 2) {
        database_.Run("UPDATE keys SET until = ? WHERE kind = ? AND fingerprint = ?",
                      {now_() + kYear, int(kind), fingerprint});
    }
    return rows.front().Number(0);
}

bool Keys::CodeFits(std::int64_t parent, const std::string& code) {
    if (!guesses_.MayTry(parent, Guesses::Secret::Code)) return false;

    const auto found =
        database_.Run("SELECT 1 FROM keys WHERE kind = ? AND fingerprint = ? AND until >= ? AND misses < ?",
                      {int(KeyKind::Code), CodeFingerprint(parent, code), now_(), kMostMisses});
    database_.Run("UPDATE keys SET misses = CASE WHEN ? THEN 0 ELSE misses + 1 END WHERE kind = ? AND parent = ?",
                  {!found.empty(), int(KeyKind::Code), parent});
    if (found.empty()) guesses_.CountWrong(parent, Guesses::Secret::Code);
    return !found.empty();
}

void Keys::Withdraw(std::int64_t parent) { database_.Run("DELETE FROM keys WHERE parent = ?", {parent}); }

void Keys::Withdraw(KeyKind kind, std::int64_t parent) {
    database_.Run("DELETE FROM keys WHERE kind = ? AND parent = ?", {int(kind), parent});
}

std::string RandomName() {
    std::array<unsigned char, 16> bytes;
    randombytes_buf(bytes.data(), bytes.size());
    return Hexadecimal(bytes);
}

}  // namespace homeserver
