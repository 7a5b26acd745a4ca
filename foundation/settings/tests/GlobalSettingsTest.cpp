#include "foundation/settings/GlobalSettings.h"

#include <gtest/gtest.h>

namespace foundation {
namespace {

TEST(GlobalSettings, FindsWhatIsKnownOfALanguage) {
    GlobalSettings settings;
    EXPECT_FALSE(settings.TryGetPathCSV("US_en"));
    settings.RegionLanguages["US_en"] = {.CsvVersion = "14", .CSVPath = ""};
    EXPECT_EQ(settings.TryGetVersionCSV("US_en"), "14");
    EXPECT_FALSE(settings.TryGetPathCSV("US_en")) << "an empty path is none";
    EXPECT_FALSE(settings.TryGetVersionCSV("IL_he"));
}

TEST(GlobalSettings, ADiplomaNeedsItsCourseAndItsLanguage) {
    GlobalSettings settings;
    settings.diplomaIndexesDict["math"] = {1, 3};
    EXPECT_FALSE(settings.IsDiplomaForCourseExist("math", 1, "US_en"));
    settings.diplomaLanguages = {"US_en"};
    EXPECT_TRUE(settings.IsDiplomaForCourseExist("math", 3, "US_en"));
    EXPECT_FALSE(settings.IsDiplomaForCourseExist("math", 2, "US_en"));
    EXPECT_FALSE(settings.IsDiplomaForCourseExist("art", 1, "US_en"));
    EXPECT_FALSE(settings.IsDiplomaForCourseExist("math", 1, "IL_he"));
}

TEST(GlobalSettings, ATabletIsLargeInInches) {
    const engine::Vec2 screen{1536, 2048};
    EXPECT_TRUE(GlobalSettings::IsDeviceResolutionNotFit(screen, 320));   // 8 inches
    EXPECT_FALSE(GlobalSettings::IsDeviceResolutionNotFit(screen, 480));  // 5.3 inches
    EXPECT_FALSE(GlobalSettings::IsDeviceResolutionNotFit(screen, 0)) << "unknown";

    GlobalSettings settings;
    EXPECT_FALSE(settings.NeedToFitTablet(screen, 320));
    settings.showTabletsResolutionFix = true;
    EXPECT_TRUE(settings.NeedToFitTablet(screen, 320));
}

TEST(GlobalSettings, KnowsLinksByTheirExactKey) {
    using URL = GlobalSettings::URL;
    EXPECT_EQ(GlobalSettings::Convert("terms"), URL::terms);
    EXPECT_EQ(GlobalSettings::Convert("generic_popups"), URL::GenericPopupImage);
    EXPECT_EQ(GlobalSettings::Convert("Terms"), URL::NONE);
}

}  // namespace
}  // namespace foundation
