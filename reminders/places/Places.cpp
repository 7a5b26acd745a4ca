#include "reminders/places/Places.h"

#include "backend/account/AutologinRouter.h"
#include "engine/core/World.h"
#include "engine/data/Text.h"
#include "foundation/language/Translations.h"

namespace reminders {
namespace {

using backend::Destination, engine::LowerCase;

}  // namespace

std::string TitleOf(const std::string& subject) {
    return foundation::Extensions::GetTextTranslationByKey("Main" + subject + "TopCourseName", "");
}

Destination DecipherRoute(const std::string& route) {
    constexpr std::pair<const char*, Destination> kPlaces[] = {{"MainLobby", Destination::MainLobby},
                                                               {"RobotRoom", Destination::RobotRoom},
                                                               {"AdventureRoom", Destination::AdventureRoom},
                                                               {"Playground", Destination::Playground}};
    constexpr std::pair<const char*, Destination> kClassrooms[] = {{"Coding", Destination::ClassroomCoding},
                                                                   {"English", Destination::ClassroomEnglish},
                                                                   {"Science", Destination::ClassroomScience},
                                                                   {"Space", Destination::ClassroomSpace},
                                                                   {"Math", Destination::ClassroomMath}};
    const auto leadsTo = [wanted = LowerCase(route)](const std::string& place) { return LowerCase(place) == wanted; };
    for (const auto& [name, place] : kPlaces)
        if (leadsTo(name)) return place;
    for (const auto& [subject, classroom] : kClassrooms)
        for (const std::string& name : {std::string(subject), TitleOf(subject)})
            if (leadsTo("Classroom." + name)) return classroom;
    return Destination::None;
}

void BuildAutologin(engine::Scene& scene) {
    scene.Add("Autologin").Add<backend::AutologinRouter>().DecipherRoute = DecipherRoute;
}

}  // namespace reminders
