#pragma once

#include <memory>
#include <string>
#include <vector>

namespace backend {

struct ChildProfile;

/// A parent's children; or a school with its groups, classes and pupils.
struct OrganisationLayer {
    std::string Name;
    std::vector<OrganisationLayer> NextLayers;
    std::vector<std::shared_ptr<ChildProfile>> ChildProfiles;
};

}  // namespace backend
