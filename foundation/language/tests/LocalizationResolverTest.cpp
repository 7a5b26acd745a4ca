#include "foundation/language/LocalizationResolver.h"

#include <gtest/gtest.h>

#include "engine/show/Label.h"
#include "foundation/log/tests/LogLines.h"
#include "foundation/settings/GlobalSettings.h"
#include "foundation/tests/TestApp.h"
#include "ui/LanguageText.h"

namespace foundation {
namespace {

class LocalizationResolverTest : public testing::Test {
protected:
    LocalizationResolverTest() {
        GlobalSettings::Current() = {};
        Publish("US_en", "1");
        Publish("IL_iw", "1");
        app.files.Save(app.folders.data / "content/texts/US_en.csv", "key,,US_en\nHI,,built in\n");
        app.files.Save(app.folders.data / "content/FontsDicts/US_en.json", R"({"scripting": "LTR"})");
        app.files.Save(app.folders.data / "content/FontsDicts/IL_iw.json", R"({"scripting": "RTL"})");
        app.world.Provide(folders);
    }
    void Publish(const char* language, const char* version) {
        GlobalSettings::Current().RegionLanguages[language] = {.Language = language, .CsvVersion = version};
    }
    /// As in a new run: the table that the server has, or none when it can't be reached.
    std::string Load(const std::string& language, std::optional<std::string> served) {
        if (LocalizationResolver* former = LocalizationResolver::Instance()) former->GetObject().Destroy();
        auto& resolver = app.world.Persistent().Add("resolver").Add<LocalizationResolver>();
        downloads = 0;
        resolver.download = [this, served](const std::string&, auto onTable, auto onFail) {
            ++downloads;
            served ? onTable(*served) : onFail();
        };
        resolver.InitializeProperties(language);
        EXPECT_TRUE(LocalizationResolver::LocalizationReady());
        return resolver.GetTranslationFromCode("HI");
    }

    LogLines lines;
    TestApp app;
    engine::Folders folders{.data = app.folders.data, .content = app.folders.data / "content"};
    int downloads = 0;
};

TEST_F(LocalizationResolverTest, DownloadsATableOnceForEachVersion) {
    EXPECT_EQ(Load("IL_iw", "key,,IL_iw\nHI,,shalom\n"), "shalom");
    EXPECT_TRUE(LocalizationResolver::Instance()->RightToLeft());
    EXPECT_EQ(Load("IL_iw", "key,,IL_iw\nHI,,newer\n"), "shalom");
    EXPECT_EQ(downloads, 0);
    Publish("IL_iw", "2");
    EXPECT_EQ(Load("IL_iw", "key,,IL_iw\nHI,,newer\n"), "newer");
}

TEST_F(LocalizationResolverTest, HasSomethingToReadWhateverFails) {
    EXPECT_EQ(Load("IL_iw", std::nullopt), "built in");
    EXPECT_EQ(LocalizationResolver::GameLanguage, "US_en");
    EXPECT_EQ(Load("XX_xx", std::nullopt), "built in") << "nobody knows this language";
    EXPECT_EQ(Load("IL_iw", "not a table"), "built in");

    EXPECT_EQ(Load("IL_iw", "key,,IL_iw\nHI,,old\n"), "old");
    Publish("IL_iw", "2");
    EXPECT_EQ(Load("IL_iw", std::nullopt), "old");
    EXPECT_EQ(Load("IL_iw", "broken"), "old");
    EXPECT_EQ(Load("IL_iw", "key,,IL_iw\nHI,,new\n"), "new") << "a failure doesn't make the old table the current one";
}

TEST_F(LocalizationResolverTest, TurnsEveryTextIntoItsLanguage) {
    Load("US_en", "key,,US_en\nHI,,Hello\n");
    engine::BuildScope building(app.world);
    engine::Object& object = app.world.ActiveScene().Add("text");
    engine::Label& label = object.Add<engine::Label>();
    label.SetText("as built");
    auto& text = object.Add<ui::LanguageText>();
    text.identifier = "HI";
    text.SetTextAutomatic();
    EXPECT_EQ(label.Text(), "Hello");
    text.SetText("MISSING");
    EXPECT_EQ(label.Text(), "Hello") << "a missing key changes nothing";
    text.SetTextRaw("<b>Ada<b/>");
    EXPECT_EQ(label.Text(), "<b>Ada</b>");
}

}  // namespace
}  // namespace foundation
