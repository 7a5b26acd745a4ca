#pragma once

#include <memory>
#include <string>

#include "backend/records/OrganisationLayer.h"
#include "foundation/log/TypeName.h"

namespace backend {

enum class ParentType { NormalParent, Teacher };

/// The parent who is signed in.
struct ParentProfile final {
    static constexpr char kTypeName[] = "backend::ParentProfile";

    int id = 0;
    std::string distinctID;   // for analytics
    std::string parent_user;  // the e-mail address
    std::string password;     // the last one typed in; empty after a login by code
    std::string language, userRegion;
    std::string settingsTag;  // see foundation::GlobalSettings
    bool isTestUser = false;
    ParentType parentType = ParentType::NormalParent;
    OrganisationLayer organisationLayers;
};

}  // namespace backend

template <>
struct foundation::TypeName<std::shared_ptr<backend::ParentProfile>> : foundation::TypeName<backend::ParentProfile> {};
