#include "engine/data/Files.h"
#include "foundation/tests/PlayedApp.h"
#include "games/tilematch/save/LevelSave.h"
#include "games/tilematch/save/SaveController.h"

namespace tilematch {
namespace {

struct OneNumber {
    int value = 3;

    template <class F>
    void EachField(F field) {
        field("value", value);
    }
};

GlobalSave Example() {
    return {.saveObjects = {{1594891052, R"({"MaxReachedLevelIndex":7})"}, {-5, ""}, {8, std::string(300, 'x')}},
            .gameTime = 12.5f,
            .lastExitTime = 42};
}

TEST(TileSaveTest, HashesKeysAsTheFormatDoes) {
    EXPECT_EQ(SaveController::HashOf("level"), 1594891052);
    EXPECT_EQ(SaveController::HashOf("Lives"), -649854631);
    EXPECT_EQ(SaveController::HashOf("currency:0"), -1172237503);
    EXPECT_EQ(SaveController::HashOf(""), 371857150);
}

TEST(TileSaveTest, ReadsWhatItHasWritten) {
    for (const GlobalSave& save : {Example(), GlobalSave{}}) EXPECT_EQ(ReadGlobalSave(WriteGlobalSave(save)), save);
}

TEST(TileSaveTest, BearsAnyDamage) {
    const std::string bytes = WriteGlobalSave(Example());
    for (std::size_t size = 0; size < bytes.size(); ++size) EXPECT_FALSE(ReadGlobalSave(bytes.substr(0, size))) << size;
    engine::Random random;
    for (int i = 0; i < 20'000; ++i) {
        std::string damaged = bytes;
        for (int byte = 0; byte < 3; ++byte) damaged[random.Whole(0, int(bytes.size()))] = char(random.Next());
        ReadGlobalSave(damaged);
    }
}

TEST(TileSaveTest, KeepsRecordsForTheNextRun) {
    const engine::TemporaryFolder folder;
    const std::filesystem::path path = folder;
    for (const int run : {0, 1, 2}) {
        foundation::PlayedApp played({.data = path});
        auto& saves = played.app.world.System<SaveController>();
        if (run == 1) {  // asks for one of them only
            EXPECT_EQ(&saves.GetSaveObject<OneNumber>("a"), &saves.GetSaveObject<OneNumber>("a"));
            EXPECT_EQ(saves.GetSaveObject<OneNumber>("a").value, 8);
        }
        if (run == 2) EXPECT_EQ(saves.GetSaveObject<LevelSave>("level").MaxReachedLevelIndex, 5);
        if (run == 0) saves.GetSaveObject<LevelSave>("level").MaxReachedLevelIndex = 5;
        saves.GetSaveObject<OneNumber>("a").value = 8 + run;
        saves.MarkAsSaveIsRequired();
        saves.Save();
    }
}

TEST(TileSaveTest, KeepsAnUnreadableFileAside) {
    foundation::PlayedApp played;
    const std::filesystem::path file = played.app.folders.data / "save";
    played.app.files.Save(file, "no save at all");
    auto& saves = played.app.world.System<SaveController>();
    EXPECT_EQ(saves.GetSaveObject<OneNumber>("a").value, 3);
    saves.MarkAsSaveIsRequired();
    saves.Save();
    played.app.files.Finish();
    EXPECT_EQ(played.app.files.Read(file.string() + ".unreadable"), "no save at all");
    EXPECT_TRUE(ReadGlobalSave(played.app.files.Read(file).value_or("")));
}

}  // namespace
}  // namespace tilematch
