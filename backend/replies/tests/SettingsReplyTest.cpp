#include "backend/replies/SettingsReply.h"

#include <gtest/gtest.h>

#include "engine/core/tests/LogLines.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/settings/GlobalSettings.h"
#include "foundation/tests/TestApp.h"

namespace backend::DataConverter {
namespace {

using foundation::GlobalSettings;

class SettingsReplyTest : public testing::Test {
protected:
    SettingsReplyTest() {
        foundation::AppEventSystem::Register(foundation::EventID::Analytics::SettingsAcquired,
                                             [this](const auto&) { ++events; });
    }
    ~SettingsReplyTest() override {
        settings = {};
        foundation::AppEventSystem::Reset();
    }

    engine::LogLines log;
    foundation::TestApp app;
    GlobalSettings& settings = GlobalSettings::Current();
    int events = 0;
};

TEST_F(SettingsReplyTest, FillsTheSettings) {
    EXPECT_TRUE(JsonDictToGlobalSettings(R"({"region":"IL","tag":"b","settings":{"crc_id":7,"show_intro":true,
        "daily_set_date":"20240307","show_app_generic_popup":true,
        "generic_popup_info":{"Old":{"active":true},"News":{"active":true,"repeats":2,"parent":{},"background":{}}},
        "languages":[{"lang":"US_en","csv_path":"a.csv","default":true},{"lang":"IL_iw","default":true}],
        "flow_urls":{"terms":"t","notification_template":"n","other":"o"},"games_urls":{"talecraft":"tc"},
        "diploma_info":{"indexes":{"Math":[1,"2"]},"languages":["US_en"]},"events":["Winter"]}})"));
    EXPECT_EQ(settings.Region + settings.Tag + settings.CurriculumID + settings.defaultLanguage, "ILb7IL_iw");
    EXPECT_TRUE(settings.showIntro && settings.SettingsAcquired);
    EXPECT_EQ(settings.dailyDateToCheck, 20240307);
    EXPECT_EQ(settings.genericPopupInfos.Keys(), std::vector<std::string>{"News"}) << "an incomplete one is left out";
    EXPECT_EQ(settings.TryGetPathCSV("US_en"), "a.csv");
    EXPECT_EQ(settings.TryGetURL(GlobalSettings::URL::terms), "t");
    EXPECT_EQ(settings.TryGetURL(GlobalSettings::URL::NONE), "n");
    EXPECT_EQ(settings.NotificationTemplateURL + settings.TalecraftURL, "ntc");
    EXPECT_TRUE(settings.IsDiplomaForCourseExist("Math", 2, "US_en"));
    EXPECT_TRUE(settings.IsEventRunning("Winter"));
    EXPECT_EQ(app.preferences.GetText(GlobalSettings::TAG_PREFS_KEY), "b");
    EXPECT_EQ(events, 1);
}

TEST_F(SettingsReplyTest, WhatIsLeftOutStays) {
    settings.Region = "US";
    settings.showConsentPopup = true;
    settings.diplomaLanguages = {"US_en"};
    settings.runningEvents = {"Winter"};
    EXPECT_TRUE(
        JsonDictToGlobalSettings(R"({"settings":{"generic_popup_info":{"A":{}},"diploma_info":{"indexes":{}}}})"));
    EXPECT_EQ(settings.Region, "US");
    EXPECT_EQ(settings.Tag, "default");
    EXPECT_TRUE(settings.showConsentPopup);
    EXPECT_TRUE(settings.IsEventRunning("Winter"));
    EXPECT_EQ(settings.diplomaLanguages.size(), 1u);
    EXPECT_TRUE(log.Take(engine::LogLevel::Warning).empty()) << "popups are switched off and not read";
}

TEST_F(SettingsReplyTest, ABrokenReplyIsNoNews) {
    for (const char* reply :
         {"", "[]", R"({"tag":"b"})", R"({"settings":{"show_intro":1}})", R"({"settings":{"events":["a",3]}})",
          R"({"settings":{"languages":[{"iso_code":"en"}]}})"})
        EXPECT_FALSE(JsonDictToGlobalSettings(reply)) << reply;
    EXPECT_EQ(events, 0);
    EXPECT_FALSE(app.preferences.Has(GlobalSettings::TAG_PREFS_KEY));
}

}  // namespace
}  // namespace backend::DataConverter
