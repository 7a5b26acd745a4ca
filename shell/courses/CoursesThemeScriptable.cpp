#include "shell/courses/CoursesThemeScriptable.h"

#include <algorithm>

#include "engine/data/Text.h"
#include "foundation/log/Logger.h"

namespace shell {

using engine::Color;

std::string CoursesThemeScriptable::Place() const { return "place-" + engine::LowerCase(ID); }
std::string CoursesThemeScriptable::Sign() const { return "courses/" + engine::LowerCase(ID); }

const CoursesThemeScriptable& ThemeOf(const std::string& subject) {
    static const CoursesThemeScriptable kThemes[]{
        {"Math", Color::Hex(0xffb15c), Color::Hex(0xd0602a), Color::Hex(0x96401a)},
        {"Science", Color::Hex(0x5cd0f0), Color::Hex(0x1f7fc8), Color::Hex(0x155a96)},
        {"Coding", Color::Hex(0x7ddc86), Color::Hex(0x168a52), Color::Hex(0x0c6138)},
        {"Space", Color::Hex(0xb59cff), Color::Hex(0x5f43c4), Color::Hex(0x412b94)},
        {"English", Color::Hex(0xff9dc4), Color::Hex(0xcf4179), Color::Hex(0x9a2856), "Courses.EnglishEntry"},
    };
    const auto theme = std::ranges::find(kThemes, subject, &CoursesThemeScriptable::ID);
    if (theme != std::end(kThemes)) return *theme;
    foundation::Logger::LogError("shell::CoursesThemeScriptable", "No theme for the subject " + subject);
    return kThemes[0];
}

}  // namespace shell
