#include "backend/content/GlobalSettingsManager.h"

#include "backend/tests/TestBackend.h"
#include "engine/data/Preferences.h"
#include "foundation/settings/GlobalSettings.h"

namespace backend {
namespace {

using foundation::GlobalSettings;

class GlobalSettingsManagerTest : public TestBackend {
protected:
    /// What was asked for, without the version.
    std::vector<std::string> Load(const std::string& parentTag) {
        GlobalSettings::Current() = {};
        bool isDone = false;
        manager.InitialSetup("US", parentTag, [&] { isDone = true; });
        FramesUntil([&] { return isDone; });
        std::vector<std::string> queries;
        for (const Request& request : TakeRequests())
            queries.push_back(request.target.substr(request.target.find("&region")));
        return queries;
    }

    GlobalSettingsManager& manager = app.world.ActiveScene().Add("settings").Add<GlobalSettingsManager>();
};

TEST_F(GlobalSettingsManagerTest, AsksWithTheTagOfTheDeviceOrOfANewParent) {
    Write("settings.json", R"({"tag":"b","settings":{}})");
    EXPECT_EQ(Load(""), std::vector<std::string>{"&region=US"});
    EXPECT_EQ(Load(""), std::vector<std::string>{"&region=US&tag=b"});
    FailNext({{.body = R"({"tag":"c","settings":{}})"}});
    EXPECT_EQ(Load("c"), std::vector<std::string>{"&region=US&tag=c"});
    EXPECT_EQ(app.preferences.GetText(GlobalSettings::TAG_PREFS_KEY), "c");
    EXPECT_FALSE(GlobalSettings::Current().isDefault);
}

TEST_F(GlobalSettingsManagerTest, WithoutTheBackendTheSettingsOfTheAppWillDo) {
    FailNext({HangUp()});
    EXPECT_EQ(Load(""), std::vector<std::string>{"&region=US"}) << "there is no tag to leave out";
    EXPECT_TRUE(GlobalSettings::Current().isDefault);
    EXPECT_TRUE(GlobalSettings::Current().SettingsAcquired);
    EXPECT_TRUE(GlobalSettings::Current().TryGetPathCSV("US_en"));

    EXPECT_FALSE(app.preferences.Has(GlobalSettings::TAG_PREFS_KEY));

    FailNext({Refusal(), Nonsense()});
    EXPECT_EQ(Load("c"), (std::vector<std::string>{"&region=US&tag=c", "&region=US"}));
    EXPECT_TRUE(GlobalSettings::Current().isDefault);
    EXPECT_EQ(app.preferences.GetText(GlobalSettings::TAG_PREFS_KEY), "c");

    Write("settings.json", R"({"tag":"d","settings":{}})");
    manager.InitialSetup("US", "", {});
    FramesUntil([] { return !GlobalSettings::Current().isDefault && GlobalSettings::Current().Tag == "d"; });
    EXPECT_EQ(app.preferences.GetText(GlobalSettings::TAG_PREFS_KEY), "d") << "the backend is there again";
}

}  // namespace
}  // namespace backend
