#include "foundation/settings/RegionListener.h"

#include <gtest/gtest.h>

#include "foundation/settings/GlobalSettings.h"
#include "foundation/tests/TestApp.h"

namespace foundation {
namespace {

TEST(RegionListenerTest, WaitsForTheSettingsAndTakesWhatFits) {
    for (const auto& [region, happens] : {std::pair{"IL", "IL always "}, {"FR", "always "}}) {
        TestApp app;
        GlobalSettings::Current() = {};
        std::string told;
        app.world.ActiveScene().Add("Sign").Add<RegionListener>([&](RegionListener& listener) {
            for (const char* name : {"US", "IL", "IL"})
                listener.EventsByRegion.push_back({name, [&told, name] { told += std::string(name) + " "; }});
            listener.OnDefault = [&told] { told += "always "; };
        });
        app.world.Frame(0.1);
        EXPECT_EQ(told, "");
        GlobalSettings::Current().Region = region;
        GlobalSettings::Current().SettingsAcquired = true;
        for (int frame = 0; frame < 3; ++frame) app.world.Frame(0.1);
        EXPECT_EQ(told, happens);
    }
    GlobalSettings::Current() = {};
}

}  // namespace
}  // namespace foundation
