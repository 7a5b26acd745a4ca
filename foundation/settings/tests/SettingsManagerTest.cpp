#include "foundation/settings/SettingsManager.h"

#include <gtest/gtest.h>

#include "foundation/log/tests/LogLines.h"
#include "foundation/settings/SettingsFile.h"
#include "foundation/tests/TestApp.h"

namespace foundation {
namespace {

using Settings = SettingsManager::Settings;

class SettingsManagerTest : public testing::Test {
protected:
    std::filesystem::path File() { return app.folders.data / "settings.ini"; }
    std::string Written() { return app.files.Read(File()).value_or("none"); }
    void Load(const std::string& text) {
        app.files.Save(File(), text);
        manager.InitialSetup();
    }

    LogLines lines;
    TestApp app;
    SettingsManager& manager = app.world.ActiveScene().Add("settings").Add<SettingsManager>();
};

TEST_F(SettingsManagerTest, SavesEachChangeAfterTellingIt) {
    bool done = false;
    manager.InitialSetup([&] { done = true; });
    EXPECT_TRUE(done);
    EXPECT_EQ(Written(), "none") << "the defaults are not saved";

    std::string heard;
    manager.settingsChangeEvents[Settings::Language].Add([&](const std::string& value) { heard += value + Written(); });
    EXPECT_TRUE(SettingsManager::TryChangeSetting(Settings::Language, "IL_he"));
    EXPECT_EQ(heard, "IL_henone");
    EXPECT_EQ(Written(), "language=IL_he\nquality=h\nregion=NOT_SET\n");

    EXPECT_FALSE(manager.ChangeSetting(Settings::Language, "IL_he"));
    EXPECT_FALSE(manager.ChangeSetting(Settings::Language, ""));
    EXPECT_EQ(heard, "IL_henone");

    manager.InitialSetup();
    EXPECT_EQ(SettingsManager::TryGetSetting(Settings::Language), "IL_he");
    manager.ChangeSetting(Settings::Language, "US_en");
    EXPECT_EQ(heard.substr(0, 15), "IL_henoneUS_enl") << "listeners stay";
}

TEST_F(SettingsManagerTest, ReadsWhatOthersWrote) {
    Load("quality=l=x\r\n\r\ncolour=red\r\nrubbish\r\nLanguage=US_en\r\n");
    EXPECT_EQ(manager.GetSetting(Settings::Quality), "l");
    EXPECT_EQ(manager.GetSetting(Settings::Language), "NOT_SET") << "names are exact";
    EXPECT_TRUE(manager.ChangeSetting(Settings::Language, "IL_he")) << "what the file lacks is at its default";
    EXPECT_EQ(Written(), "language=IL_he\nquality=l\nregion=NOT_SET\nNONE=US_en\n");
}

TEST_F(SettingsManagerTest, KeepsAsideWhatIsNoSettingsFile) {
    Load("\x89PNG");
    EXPECT_EQ(manager.GetSetting(Settings::Language), "NOT_SET");
    manager.ChangeSetting(Settings::Language, "US_en");
    EXPECT_EQ(app.files.Read(File().string() + ".unreadable"), "\x89PNG");
}

TEST_F(SettingsManagerTest, AFailedSaveIsAnErrorAndKeepsTheOldFile) {
    Load("language=US_en\n");
    app.diskFull = true;
    lines.Take();
    EXPECT_TRUE(manager.ChangeSetting(Settings::Language, "IL_he"));
    EXPECT_EQ(manager.GetSetting(Settings::Language), "IL_he");
    EXPECT_EQ(Written(), "language=US_en\n");
    EXPECT_EQ(lines.Take(engine::LogLevel::Error).back(),
              "ERROR: foundation::SettingsFile | [SETTINGS]: not saved to file");
}

TEST(SettingsManager, IsNotMissedWhereThereIsNone) {
    EXPECT_EQ(SettingsManager::TryGetSetting(Settings::Language), std::nullopt);
    EXPECT_FALSE(SettingsManager::TryChangeSetting(Settings::Language, "US_en"));
}

}  // namespace
}  // namespace foundation
