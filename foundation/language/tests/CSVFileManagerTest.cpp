#include "foundation/language/CSVFileManager.h"

#include <gtest/gtest.h>

#include "foundation/log/tests/LogLines.h"
#include "foundation/settings/GlobalSettings.h"
#include "foundation/tests/TestApp.h"

namespace foundation {
namespace {

class CSVFileManagerTest : public testing::Test {
protected:
    CSVFileManagerTest() {
        settings.Region = "IL";
        settings.RegionLanguages["IL_he"].CsvVersion = "14";
    }
    ~CSVFileManagerTest() override { settings = {}; }

    LogLines lines;
    TestApp app;
    GlobalSettings& settings = GlobalSettings::Current();
};

TEST_F(CSVFileManagerTest, ATableIsCurrentForItsVersionAndRegion) {
    EXPECT_FALSE(CSVFileManager::VersionMatchesCurrent("IL_he"));
    CSVFileManager::CreateNewFile("table", "IL_he");
    EXPECT_TRUE(CSVFileManager::VersionMatchesCurrent("IL_he"));
    EXPECT_FALSE(CSVFileManager::VersionMatchesCurrent("US_en"));

    settings.Region = "US";
    EXPECT_FALSE(CSVFileManager::VersionMatchesCurrent("IL_he"));
    settings.Region = "IL";
    settings.RegionLanguages["IL_he"].CsvVersion = "15";
    EXPECT_FALSE(CSVFileManager::VersionMatchesCurrent("IL_he"));
    EXPECT_EQ(CSVFileManager::ReadFile("IL_he"), "table") << "better than none";
}

TEST_F(CSVFileManagerTest, AFailedSaveDoesNotMakeTheOldTableCurrent) {
    CSVFileManager::CreateNewFile("old", "IL_he");
    settings.RegionLanguages["IL_he"].CsvVersion = "15";
    app.diskFull = true;
    CSVFileManager::CreateNewFile("new", "IL_he");
    app.diskFull = false;
    EXPECT_FALSE(CSVFileManager::VersionMatchesCurrent("IL_he"));
    EXPECT_EQ(CSVFileManager::ReadFile("IL_he"), "old");
}

TEST_F(CSVFileManagerTest, NeverLeavesItsFolder) {
    app.files.Save(app.folders.data / "secret.csv", "secret");
    for (const char* code : {"x/../../secret", "/../../secret"}) {
        CSVFileManager::CreateNewFile("table", code);
        EXPECT_EQ(CSVFileManager::ReadFile(code), std::nullopt) << code;
    }
}

}  // namespace
}  // namespace foundation
