#include "backend/content/CRCManager.h"

#include "backend/account/AccountManager.h"
#include "backend/records/ParentProfile.h"
#include "backend/records/tree_data.h"
#include "backend/tests/TestBackend.h"
#include "foundation/errors/ErrorManager.h"
#include "foundation/language/LocalizationResolver.h"
#include "foundation/settings/SettingsManager.h"

namespace backend {
namespace {

using foundation::ErrorManager, foundation::ErrorType, foundation::SettingsManager;

class CRCManagerTest : public TestBackend {
protected:
    template <class T>
    T& Add() {
        return app.world.ActiveScene().Add("manager").Add<T>();
    }

    CRCManager& curriculum = Add<CRCManager>();
};

TEST_F(CRCManagerTest, WithoutAParentItIsTheOneOfTheAppInTheLanguageOfTheApp) {
    auto& settings = Add<SettingsManager>();
    settings.InitialSetup();
    for (const auto& [language, tree] : {std::pair{"IL_iw", "IL_iw"}, {"US_en", "US_en"}, {"../secret", "US_en"}}) {
        settings.ChangeSetting(SettingsManager::Settings::Language, language);
        curriculum.FetchCRC();
        ASSERT_TRUE(curriculum.IsReady());
        EXPECT_EQ(curriculum.CRC->crc_id, tree) << language;
        EXPECT_EQ(curriculum.CRC->subjects.size(), 5u);
    }
}

TEST_F(CRCManagerTest, AServerThatRefusesIsAskedUntilItGivesAParentsCurriculum) {
    Write("settings.json", R"({"settings":{"crc_id":"first"}})");
    Write("curriculum/first.json",
          R"({"curriculum":{"crc_id":"first","language":"","escaperooms":[],"all_subjects":[]}})");
    SignUp("dana");
    bool hasSettings = false;
    caller.RequestGlobalSettings("", "", "", [&](bool) { hasSettings = true; });
    FramesUntil([&] { return hasSettings; });

    Add<AccountManager>().LoadAccount(std::make_shared<ParentProfile>());
    Add<foundation::LocalizationResolver>().ResolverReady = true;
    ErrorManager& errors = Add<ErrorManager>();
    int prompts = 0;
    errors.ErrorEvents[ErrorType::ProtocolError].Bind([&] { ++prompts; });

    FailNext({Refusal(), Nonsense()});
    curriculum.FetchCRC();
    for (const int count : {1, 2}) {
        FramesUntil([&] { return prompts == count; });
        EXPECT_FALSE(curriculum.IsReady());
        errors.ExitErrorMsg();
    }
    FramesUntil([&] { return curriculum.IsReady(); });
    EXPECT_EQ(curriculum.CRC->crc_id, "first");
}

}  // namespace
}  // namespace backend
