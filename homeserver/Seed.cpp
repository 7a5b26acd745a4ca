#include "homeserver/Seed.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "homeserver/requests/Visit.h"

namespace homeserver {
namespace {

Json Members(const Json& object, const char* name) { return object.value(name, Json::array()); }

class Sower final {
public:
    Sower(Store& store, bool cheapPasswords) : store_(store), cheapPasswords_(cheapPasswords) {}

    void AddAccount(const Json& account) {
        Parent parent{.email = account.at("parent_user"),
                      .userType = account.value("user_type", "p"),
                      .distinctId = RandomName(),
                      .organisation = account.value("organization_name", "")};
        if (store_.accounts.Find(parent.email)) return;
        parent.id = store_.accounts.Add(parent);
        parent.verified = account.value("verified", true);
        store_.accounts.Update(parent);
        store_.accounts.SetPasswordHash(parent.id, HashPassword(account.at("password"), cheapPasswords_));

        AddChildren(parent.id, Members(account, "parent_children"), 0);
        for (const Json& group : Members(account, "groups")) AddGroup(parent.id, group);
    }

private:
    void AddGroup(std::int64_t teacher, const Json& group) {
        for (const Json& each : group.at("sub_groups")) {
            const auto id = store_.children.AddClass(teacher, group.at("group_name"), each.at("sub_group_name"));
            AddChildren(teacher, Members(each, "childrens"), id);
        }
    }

    void AddChildren(std::int64_t parent, const Json& children, std::int64_t classId) {
        for (const Json& each : children) {
            const auto id = store_.children.Add(parent, each.at("name"), each.value("birthdate", "2018-01-01"));
            if (!id) throw std::runtime_error("Two children of an account are the same.");
            Child child = store_.children.Of(parent).front();
            child.password = each.value("password", "");
            child.classId = classId;
            child.points = each.value("total_points", 0);
            store_.children.Update(child);
            if (const int gems = each.value("gems", 0))
                store_.progress.Add(*id, {.uid = "seed", .type = "trophies", .value = gems});
            const Json stats = each.value("stats", Json::object());
            for (const auto& [name, value] : stats.items())
                store_.progress.Set(*id, {.name = name, .isFlag = value.is_boolean(), .value = int(value)});
            for (const Json& message : Members(each, "messages"))
                store_.children.Write(
                    *id, {.sender = message.at("sender"), .text = message.at("text"), .emoji = message.at("emoji")});
        }
    }

    Store& store_;
    const bool cheapPasswords_;
};

}  // namespace

void Sow(const std::filesystem::path& file, Store& store, bool cheapPasswords) {
    std::ifstream stream(file);
    if (!stream) return;
    try {
        const Json seed = Json::parse(stream);
        for (const Json& account : seed.at("accounts")) Sower(store, cheapPasswords).AddAccount(account);
    } catch (const Json::exception& error) {
        throw std::runtime_error("Can't read " + file.string() + ": " + error.what());
    }
}

}  // namespace homeserver
