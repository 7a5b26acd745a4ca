#include "homeserver/store/Children.h"

#include "homeserver/http/Refusal.h"
#include "homeserver/store/Database.h"
#include "homeserver/store/Keys.h"

namespace homeserver {
namespace {

constexpr int kMostChildren = 200;      // a school has more than a family
constexpr std::int64_t kAMoment = 600;  // seconds

/// In the form 8-4-4-4-12 that other services expect of such an id.
std::string RandomUuid() {
    std::string uuid = RandomName();
    for (const int place : {20, 16, 12, 8}) uuid.insert(place, "-");
    return uuid;
}

Child ReadChild(const Row& row) {
    return {.id = row.Number(0),
            .uuid = row.Text(1),
            .number = int(row.Number(2)),
            .name = row.Text(3),
            .birthdate = row.Text(4),
            .session = int(row.Number(5)),
            .points = int(row.Number(6)),
            .visits = row.Text(7),
            .selections = row.Text(8),
            .password = row.Text(9),
            .classId = row.Number(10)};
}

}  // namespace

Children::Children(Database& database, std::function<std::int64_t()> now) : database_(database), now_(std::move(now)) {}

std::optional<std::int64_t> Children::Add(std::int64_t parent, const std::string& name, const std::string& birthdate) {
    const auto repeated =
        database_.Run("SELECT 1 FROM children WHERE parent = ? AND name = ? AND birthdate = ? AND created > ?",
                      {parent, name, birthdate, now_() - kAMoment});
    if (!repeated.empty()) return {};

    const auto family = database_.Run("SELECT count(*), max(number) FROM children WHERE parent = ?", {parent}).front();
    if (family.Number(0) >= kMostChildren) throw Refusal{413, "So many children have no room here."};
    database_.Run("INSERT INTO children (uuid, parent, number, name, birthdate, created) VALUES (?, ?, ?, ?, ?, ?)",
                  {RandomUuid(), parent, family.Number(1) + 1, name, birthdate, now_()});
    return database_.LastId();
}

std::vector<Child> Children::Of(std::int64_t parent) {
    std::vector<Child> children;
    for (const Row& row :
         database_.Run("SELECT id, uuid, number, name, birthdate, session, points, visits, selections, "
                       "password, class FROM children WHERE parent = ? ORDER BY number DESC",
                       {parent}))
        children.push_back(ReadChild(row));
    return children;
}

std::optional<Child> Children::Find(std::int64_t parent, const std::string& uuid) {
    for (Child& child : Of(parent))
        if (child.uuid == uuid) return std::move(child);
    return {};
}

std::optional<std::pair<std::string, std::string>> Children::NameAndLanguage(const std::string& uuid) {
    const auto found =
        database_.Run("SELECT name, language FROM children JOIN parents ON parents.id = parent WHERE uuid = ?", {uuid});
    if (found.empty()) return {};
    return std::pair(found.front().Text(0), found.front().Text(1));
}

void Children::Update(const Child& child) {
    database_.Run(
        "UPDATE children SET name = ?, session = ?, points = ?, visits = ?, selections = ?, password = ?, class = ? "
        "WHERE id = ?",
        {child.name, child.session, child.points, child.visits, child.selections, child.password, child.classId,
         child.id});
}

void Children::Delete(std::int64_t parent, const std::string& uuid) {
    database_.Run("DELETE FROM children WHERE parent = ? AND uuid = ?", {parent, uuid});
}

std::int64_t Children::AddClass(std::int64_t teacher, const std::string& group, const std::string& name) {
    database_.Run("INSERT INTO classes (teacher, group_name, name) VALUES (?, ?, ?)", {teacher, group, name});
    return database_.LastId();
}

std::vector<SchoolClass> Children::ClassesOf(std::int64_t teacher) {
    std::vector<SchoolClass> classes;
    for (const Row& row :
         database_.Run("SELECT id, group_name, name FROM classes AS each WHERE teacher = ?1 ORDER BY "
                       "(SELECT min(id) FROM classes WHERE teacher = ?1 AND group_name = each.group_name), id",
                       {teacher}))
        classes.push_back({row.Number(0), row.Text(1), row.Text(2)});
    return classes;
}

void Children::Write(std::int64_t child, const Message& message) {
    database_.Run("INSERT INTO messages (child, created, sender, text, emoji) VALUES (?, ?, ?, ?, ?)",
                  {child, now_(), message.sender, message.text, message.emoji});
}

std::vector<Message> Children::MessagesOf(std::int64_t parent) {
    std::vector<Message> messages;
    for (const Row& row :
         database_.Run("SELECT messages.id, uuid, messages.created, sender, text, emoji, read "
                       "FROM messages JOIN children ON children.id = child WHERE parent = ? ORDER BY messages.id",
                       {parent})) {
        messages.push_back({.id = row.Number(0),
                            .childUuid = row.Text(1),
                            .created = row.Number(2),
                            .sender = row.Text(3),
                            .text = row.Text(4),
                            .emoji = row.Text(5),
                            .isRead = row.Number(6) != 0});
    }
    return messages;
}

void Children::MarkRead(std::int64_t parent, std::int64_t message) {
    database_.Run("UPDATE messages SET read = 1 WHERE id = ? AND child IN (SELECT id FROM children WHERE parent = ?)",
                  {message, parent});
}

}  // namespace homeserver
