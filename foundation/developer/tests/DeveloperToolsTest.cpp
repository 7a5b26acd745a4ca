#include <gtest/gtest.h>

#include "engine/show/Canvas.h"
#include "engine/show/Label.h"
#include "engine/show/Stage.h"
#include "engine/touch/Touches.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextField.h"
#include "foundation/developer/ButtonDebugger.h"
#include "foundation/developer/DevelopmentStateInitScript.h"
#include "foundation/developer/PointerDebugger.h"
#include "foundation/developer/testDate.h"
#include "foundation/log/tests/LogLines.h"
#include "foundation/settings/GlobalSettings.h"
#include "foundation/settings/PreferencesController.h"
#include "foundation/tests/TestApp.h"

namespace foundation {
namespace {

class Sheet final : public engine::Graphic {
public:
    void Draw(engine::Painter&, const engine::Color&) const override {}
};

TEST(DevelopmentStateInitScript, TheEleventhTapMarksTheDeviceForGood) {
    TestApp app;
    const auto show = [&]() -> DevelopmentStateInitScript& {
        engine::BuildScope building(app.world);
        engine::Object& object = app.world.ActiveScene().Add("Version");
        auto& hidden = object.Add<DevelopmentStateInitScript>();
        hidden.text = object.Add<engine::Label>().SetText("1.0");
        return hidden;
    };
    DevelopmentStateInitScript& hidden = show();
    app.world.Frame(0.1);
    for (int i = 0; i < 10; ++i) hidden.CheckIfDev();
    EXPECT_FALSE(PreferencesController::IsDev());
    EXPECT_EQ(hidden.text->Text(), "1.0");
    hidden.CheckIfDev();
    EXPECT_TRUE(PreferencesController::IsDev());
    EXPECT_EQ(hidden.text->Text(), ".");

    DevelopmentStateInitScript& later = show();
    app.world.Frame(0.1);
    EXPECT_EQ(later.text->Text(), ".");
}

TEST(Debuggers, LogWhatIsTouched) {
    TestApp app;
    LogLines log;
    GlobalSettings::Current() = {};
    app.world.System<engine::Stage>().SetScreen({100, 200});
    engine::Object& page = app.world.ActiveScene().Add("Page");
    page.Add<engine::Canvas>().reference = {100, 200};
    Sheet& star = page.Add("Star").Add<Sheet>();
    star.GetTransform().SetSize({20, 20});
    star.GetObject().Add<engine::Button>();
    star.GetObject().Add<ButtonDebugger>();
    page.Add("Debugger").Add<PointerDebugger>();
    app.world.Frame(0.1);
    EXPECT_EQ(log.Take(), Lines{"LOG: foundation::PointerDebugger | [POINTER] Resolution: 100x200"});

    auto& touches = app.world.System<engine::Touches>();
    touches.Press(0, {10, 20});
    EXPECT_EQ(log.Take(), Lines{});
    GlobalSettings::Current().logPointerPosition = true;
    touches.Press(1, {10, 20});
    touches.Press(2, {50, 100});
    const std::string begin = "LOG: foundation::PointerDebugger | [POINTER] position: ";
    EXPECT_EQ(log.Take(), (Lines{begin + "(10, 20) | selected: None", begin + "(50, 100) | selected: Star"}));
    touches.Release(1, {10, 20});
    touches.Release(2, {50, 100});
    EXPECT_EQ(log.Take(), Lines{"LOG: foundation::ButtonDebugger | [BUTTON] selected: Star"});
    GlobalSettings::Current() = {};
}

TEST(TestDate, GivesTheMonthTwoDigits) {
    TestApp app;
    LogLines log;
    engine::Object& object = app.world.ActiveScene().Add("Date");
    auto& date = object.Add<testDate>();
    for (engine::Ref<engine::TextField>* field : {&date.year, &date.month, &date.day})
        *field = object.Add("Field").Add<engine::TextField>();
    date.year->SetText("2017");
    date.day->SetText("9");
    for (const char* month : {"5", "11"}) {
        date.month->SetText(month);
        date.OnSetDate();
    }
    const std::string begin = "LOG: foundation::testDate | ";
    EXPECT_EQ(log.Take(), (Lines{begin + "2017-05-9", begin + "2017-11-9"}));
}

}  // namespace
}  // namespace foundation
