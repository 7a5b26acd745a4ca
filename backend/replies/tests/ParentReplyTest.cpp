#include "backend/replies/ParentReply.h"

#include <gtest/gtest.h>

#include "backend/records/ChildProfile.h"
#include "engine/data/Json.h"

namespace backend::DataConverter {
namespace {

using engine::Json;

TEST(ParentReply, APlainParentHasChildren) {
    const auto parent = JsonDictToParentProfile("secret", Json::parse(R"({"data":{"parent_user":"a@b.c",
        "user_type":"p","tester":true,"parent_profile":{"id":3,"language":"US_en","country":"US","tag":"b"},
        "parent_children":[{"name":"Noa"},{"name":"Avi"}]}})"));
    EXPECT_EQ(parent->parent_user + parent->password + parent->userRegion + parent->settingsTag, "a@b.csecretUSb");
    EXPECT_TRUE(parent->isTestUser);
    EXPECT_EQ(parent->parentType, ParentType::NormalParent);
    ASSERT_EQ(parent->organisationLayers.ChildProfiles.size(), 2u);
    EXPECT_EQ(parent->organisationLayers.ChildProfiles[1]->name, "Avi");
}

TEST(ParentReply, ATeacherHasGroupsOfPupils) {
    const auto parent = JsonDictToParentProfile("", Json::parse(R"({"data":{"user_type":"t",
        "parent_profile":{"organization_name":"School"},
        "groups":[{"group_name":"First","sub_groups":[{"sub_group_name":"1a","childrens":[{"name":"Noa"}]}]}]}})"));
    const OrganisationLayer& school = parent->organisationLayers;
    EXPECT_EQ(parent->parentType, ParentType::Teacher);
    EXPECT_EQ(school.Name, "School");
    EXPECT_EQ(school.NextLayers.at(0).Name, "First");
    EXPECT_EQ(school.NextLayers[0].NextLayers.at(0).Name, "1a");
    EXPECT_EQ(school.NextLayers[0].NextLayers[0].ChildProfiles.at(0)->name, "Noa");
}

TEST(ParentReply, ALoginNeedsAUser) {
    EXPECT_EQ(JsonDictToUserData(Json::parse(R"({"user":{},"jwt":{"access":"a"}})")).access, "");
    EXPECT_EQ(JsonDictToUserData(Json::parse(R"({"user":{"id":1},"jwt":{"access":"a"}})")).access, "a");
}

}  // namespace
}  // namespace backend::DataConverter
