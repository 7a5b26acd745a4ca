#include "engine/data/Preferences.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/core/tests/LogLines.h"
#include "engine/data/Disk.h"
#include "engine/data/Files.h"
#include "engine/data/tests/TemporaryFolder.h"

namespace engine {
namespace {

class FullDisk final : public Disk {
public:
    ssize_t Write(int file, const char* bytes, std::size_t count) override {
        ++tries;
        errno = ENOSPC;
        return full ? -1 : Disk::Write(file, bytes, count);
    }
    bool full = false;
    int tries = 0;
};

class PreferencesTest : public testing::Test {
protected:
    const TemporaryFolder folder;
    const std::filesystem::path path = folder / "preferences.json";
    FullDisk disk;
    Files files{disk};
    LogLines log;
};

TEST_F(PreferencesTest, OutlastTheRunWithTheirKindsAndOrder) {
    constexpr auto lowest = std::numeric_limits<std::int32_t>::min();
    {
        Preferences preferences(files, path);
        preferences.SetText("USER::TAG", "\"שלום\"\n");
        preferences.SetInt("AppMuteState", lowest);
        preferences.SetFloat("volume", 0.1f);
        preferences.SetFloat("a whole fraction", 2);
        preferences.SetInt("gone", 1);
        preferences.SetInt("AppMuteState", 2);
        preferences.Delete("gone");
        EXPECT_TRUE(preferences.Flush());
    }
    const Preferences preferences(files, path);
    EXPECT_EQ(preferences.Keys(),
              (std::vector<std::string>{"USER::TAG", "AppMuteState", "volume", "a whole fraction"}));
    EXPECT_EQ(preferences.GetText("USER::TAG"), "\"שלום\"\n");
    EXPECT_EQ(preferences.GetInt("AppMuteState"), 2);
    EXPECT_EQ(preferences.GetFloat("volume"), 0.1f);
    EXPECT_EQ(preferences.GetFloat("a whole fraction"), 2);

    EXPECT_FALSE(preferences.Has("gone"));
    EXPECT_EQ(preferences.GetInt("gone", 7), 7);
    EXPECT_EQ(preferences.GetInt("USER::TAG", 7), 7);
    EXPECT_EQ(preferences.GetInt("a whole fraction", 7), 7);
    EXPECT_EQ(preferences.GetFloat("AppMuteState", 0.5f), 0.5f);
    EXPECT_EQ(preferences.GetText("volume", "loud"), "loud");
}

TEST_F(PreferencesTest, AreWrittenOnceSoonAfterChanges) {
    Preferences preferences(files, path);
    preferences.SetInt("a", 1);
    preferences.Tick(0.3);
    preferences.SetInt("b", 2);
    EXPECT_FALSE(files.Exists(path));
    preferences.Tick(0.3);
    EXPECT_EQ(Preferences(files, path).Keys().size(), 2);

    preferences.SetInt("a", 1);  // no change
    preferences.Tick(10);
    EXPECT_EQ(disk.tries, 1);

    preferences.DeleteAll();
    preferences.Tick(0.5);
    EXPECT_EQ(Preferences(files, path).Keys().size(), 0);
}

TEST_F(PreferencesTest, StayInMemoryWhileTheDiskIsFull) {
    Preferences preferences(files, path);
    disk.full = true;
    preferences.SetInt("a", 1);
    preferences.Tick(1);
    EXPECT_EQ(disk.tries, 1);
    preferences.Tick(10);
    EXPECT_EQ(disk.tries, 1) << "a full disk must not be tried, and logged, every frame";
    EXPECT_EQ(preferences.GetInt("a"), 1);

    disk.full = false;
    preferences.SetInt("b", 2);
    preferences.Tick(1);
    EXPECT_EQ(Preferences(files, path).GetInt("a"), 1);
}

TEST_F(PreferencesTest, WrittenInTheBackgroundTheyAreTriedAgainAfterAFailure) {
    Files background(disk, Files::Saving::InBackground);
    Preferences preferences(background, path);
    disk.full = true;
    preferences.SetInt("a", 1);
    preferences.Tick(1);
    background.Finish();
    EXPECT_FALSE(files.Exists(path));
    disk.full = false;
    preferences.Flush();
    background.Finish();
    EXPECT_EQ(Preferences(files, path).GetInt("a"), 1);
}

TEST_F(PreferencesTest, KeepAnUnreadableFileAside) {
    for (const char* broken : {"{\"a\": 1", "[1]", ""}) {
        files.Save(path, broken);
        Preferences preferences(files, path);
        EXPECT_EQ(log.Take().size(), 1);
        EXPECT_EQ(preferences.Keys().size(), 0);
        preferences.SetInt("a", 2);
        EXPECT_TRUE(preferences.Flush());
    }
    EXPECT_EQ(files.Read(folder / "preferences.json.unreadable"), "{\"a\": 1");
    EXPECT_EQ(files.List(folder).size(), 4);
}

}  // namespace
}  // namespace engine
