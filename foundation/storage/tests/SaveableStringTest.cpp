#include "foundation/storage/SaveableString.h"

#include <gtest/gtest.h>

#include "foundation/log/tests/LogLines.h"
#include "foundation/tests/TestApp.h"

namespace foundation {
namespace {

class SaveableStringTest : public testing::Test {
protected:
    LogLines lines;
    TestApp app;
    const std::filesystem::path file = app.folders.data / "abc.sav";
    const SaveableString text{"abc"};
};

TEST_F(SaveableStringTest, IsThereInTheNextRun) {
    for (const std::string value : {"first", "second", ""}) {
        text.Save(value);
        EXPECT_EQ(SaveableString("abc").Load(), value);
    }
    EXPECT_EQ(text.FilePath(), file);
    EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms(0600));
}

TEST_F(SaveableStringTest, KeepsTheOlderTextWhenTheDiskIsFull) {
    text.Save("old");
    app.diskFull = true;
    bool isSaved = true;
    text.Save("new", [&](bool saved) { isSaved = saved; });
    EXPECT_FALSE(isSaved);
    EXPECT_EQ(text.Load(), "old");
}

TEST_F(SaveableStringTest, KeepsAnUnreadableFileAside) {
    app.files.Save(file, "rubbish");
    EXPECT_EQ(text.Load(), "");
    EXPECT_EQ(app.files.Read(file.string() + ".unreadable"), "rubbish");
}

TEST_F(SaveableStringTest, SaysWhenThereIsNoFile) {
    text.Save("abc");
    text.Wipe();
    lines.Take();
    text.Wipe();
    EXPECT_EQ(text.Load(), "");
    const std::string error = "ERROR: foundation::SaveableString | File to ";
    EXPECT_EQ(lines.Take(), (Lines{error + "delete not found in path! " + file.string(),
                                   error + "load not found in path! " + file.string()}));
}

}  // namespace
}  // namespace foundation
