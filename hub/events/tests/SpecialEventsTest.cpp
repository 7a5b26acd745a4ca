#include "hub/events/SpecialEvents.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "foundation/settings/GlobalSettings.h"
#include "foundation/tests/PlayedApp.h"

namespace hub {
namespace {

using foundation::GlobalSettings;

class SpecialEventsTest : public testing::Test {
protected:
    SpecialEventsTest() { GlobalSettings::Current() = {}; }
    ~SpecialEventsTest() override { GlobalSettings::Current() = {}; }

    void Acquire(const std::vector<std::string>& events) {
        GlobalSettings::Current().runningEvents = events;
        GlobalSettings::Current().SettingsAcquired = true;
        for (int frame = 0; frame < 3; ++frame) world.Frame(0.02);
    }
    static engine::Template Make(const char* name) {
        return [name](engine::Object& parent) -> engine::Object& { return parent.Add(name); };
    }

    engine::World world;
    engine::Object& place = world.ActiveScene().Add("Place");
};

TEST_F(SpecialEventsTest, TheFirstThatRunsCountsOnceTheSettingsAreThere) {
    InstantiateOnMultiEvent(place, {{"Spring", Make("Flower")}, {"Winter", Make("Snowman")}, {"Party", Make("Cake")}},
                            Make("Mouse"));
    world.Frame(0.02);
    EXPECT_TRUE(place.Children().empty());
    Acquire({"Party", "Winter"});
    ASSERT_EQ(place.Children().size(), 1u);
    EXPECT_TRUE(place.FindBelow("Snowman"));
}

TEST_F(SpecialEventsTest, WithoutAnyTheUsualThingIsThere) {
    engine::Object& decoration = world.ActiveScene().Add("Lights");
    EnableOnSpecialEvent(decoration, "Winter");
    InstantiateOnMultiEvent(place, {{"Spring", Make("Flower")}}, Make("Mouse"));
    Acquire({});
    EXPECT_TRUE(place.FindBelow("Mouse"));
    EXPECT_FALSE(decoration.ActiveSelf());
}

TEST(SpecialEvents, APictureChangesForAnEventAndStaysAsItIsWithoutOne) {
    foundation::PlayedApp played;
    GlobalSettings::Current().runningEvents = {"Winter"};
    GlobalSettings::Current().SettingsAcquired = true;
    for (const auto& [event, changes] : {std::pair{"Winter", true}, {"Spring", false}}) {
        auto& picture = played.app.world.ActiveScene().Add(event).Add<engine::Picture>();
        SetImageOnMultiEvent(picture, {{event, "ui/star"}});
        EXPECT_EQ(bool(picture.GetSprite()), changes) << event;
    }
}

TEST_F(SpecialEventsTest, VendorsAreToldApart) {
    std::string heard;
    for (const char* vendor : {"default", "Toyshop"})
        place.Add<RightVendorListener>([&](RightVendorListener& listener) {
            listener.vendorName = vendor;
            listener.OnRightVendor = [&] { heard += "right "; };
            listener.OnWrongVendor = [&] { heard += "wrong "; };
        });
    EXPECT_EQ(heard, "right wrong ");
}

}  // namespace
}  // namespace hub
