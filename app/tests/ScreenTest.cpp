#include "app/tests/ScreenTest.h"

#include <stdlib.h>

#include "engine/touch/Touches.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/settings/GlobalSettings.h"

namespace app {

std::filesystem::path ScreenTest::MakeFolder() {
    std::string name = std::filesystem::temp_directory_path() / "quillmont-app-XXXXXX";
    return mkdtemp(name.data());
}

ScreenTest::~ScreenTest() {
    run_.reset();
    std::filesystem::remove_all(folder);
}

engine::App& ScreenTest::StartApp() {
    run_.reset();
    foundation::GlobalSettings::Current() = {};
    foundation::AppEventSystem::Reset();
    run_ = std::make_unique<engine::App>(
        engine::AppOptions{.name = "quillmont", .headless = true, .data = folder / "app"});
    return *run_;
}

bool ScreenTest::Await(const std::function<bool(engine::ScreenReader&)>& sight) {
    engine::ScreenReader reader(run_->world);
    for (int frame = 0; frame < 60 * 40; ++frame) {
        run_->Step();
        if (sight(reader)) return true;
    }
    return false;
}

bool ScreenTest::AwaitText(const std::string& words) {
    return Await([&](engine::ScreenReader& reader) { return reader.Reads(words); });
}

void ScreenTest::Tap(const std::string& name) {
    engine::Vec2 point;
    ASSERT_TRUE(Await([&](engine::ScreenReader& reader) {
        try {
            point = reader.Pressable(name);
            return true;
        } catch (const std::exception&) {
            return false;
        }
    })) << name;
    engine::Touches& touches = run_->world.System<engine::Touches>();
    touches.Press(0, point);
    touches.Release(0, point);
}

}  // namespace app
