#include "backend/developer/TempProfileLoader.h"

#include "backend/records/ChildProfile.h"
#include "engine/core/World.h"

namespace backend {

void TempProfileLoader::OnStart() {
    constexpr struct {
        const char *name, *age;
        int stars, experience;
    } kChildren[]{{"Ada", "5", 2, 150}, {"Ben", "7", 14, 1200}, {"Noa", "9", 41, 7000}};
    for (const auto& [name, age, stars, experience] : kChildren) {
        const auto child = std::make_shared<ChildProfile>();
        child->name = name;
        child->age = age;
        child->stars = stars;
        child->UpdateXP(experience);
        child->guideId = studyBuddies[std::size_t(GetWorld().random.Whole(0, int(studyBuddies.size())))];
        child->escapeRoomInfos = escapeRooms;
        profiles.push_back(child);
    }
}

}  // namespace backend
