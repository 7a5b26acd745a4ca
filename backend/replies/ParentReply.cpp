#include "backend/replies/ParentReply.h"

#include "backend/replies/ChildReply.h"
#include "backend/replies/Members.h"
#include "engine/data/Json.h"
#include "foundation/helpers/ReplyValues.h"

namespace backend::DataConverter {

using engine::Json;
using foundation::Present;

namespace {

OrganisationLayer ReadGroup(const Json& group) {
    OrganisationLayer layer{.Name = TextIn(group, "group_name")};
    for (const Json& subGroup : ListIn(group, "sub_groups"))
        layer.NextLayers.push_back({.Name = TextIn(subGroup, "sub_group_name"),
                                    .ChildProfiles = DictToChildProfile(ListIn(subGroup, "childrens"))});
    return layer;
}

/// A plain parent has children, a teacher has groups.
OrganisationLayer GetOrganisationLayer(const Json& account) {
    OrganisationLayer root{.Name = TextIn(ObjectIn(account, "parent_profile"), "organization_name"),
                           .ChildProfiles = DictToChildProfile(ListIn(account, "parent_children"))};
    for (const Json& group : ListIn(account, "groups")) root.NextLayers.push_back(ReadGroup(group));
    return root;
}

}  // namespace

std::shared_ptr<ParentProfile> JsonDictToParentProfile(const std::string& password, const Json& reply) {
    const Json& account = Object(reply.at("data"));
    const Json& profile = ObjectIn(account, "parent_profile");
    return std::make_shared<ParentProfile>(ParentProfile{
        .id = NumberIn(profile, "id"),
        .distinctID = TextIn(profile, "distinct_id"),
        .parent_user = TextIn(account, "parent_user"),
        .password = password,
        .language = TextIn(profile, "language"),
        .userRegion = TextIn(profile, "country"),
        .settingsTag = TextIn(profile, "tag"),
        .isTestUser = FlagIn(account, "tester"),
        .parentType = TextIn(account, "user_type") == "t" ? ParentType::Teacher : ParentType::NormalParent,
        .organisationLayers = GetOrganisationLayer(account)});
}

Parent JsonDictToUserData(const Json& reply) {
    const Json& user = ObjectIn(reply, "user");
    const Json& tokens = ObjectIn(reply, "jwt");
    if (!Present(user, "id")) return {};
    return {.id = NumberIn(user, "id"),
            .username = TextIn(user, "username"),
            .email = TextIn(user, "email"),
            .access = TextIn(tokens, "access"),
            .refresh = TextIn(tokens, "refresh")};
}

}  // namespace backend::DataConverter
