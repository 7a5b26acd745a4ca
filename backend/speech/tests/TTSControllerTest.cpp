#include "backend/speech/TTSController.h"

#include <thread>

#include "backend/speech/TTSDataBank.h"
#include "backend/speech/TTSInitializer.h"
#include "backend/speech/tests/ReadingApp.h"
#include "foundation/language/LocalizationResolver.h"
#include "foundation/settings/GlobalSettings.h"
#include "homeserver/tests/Client.h"

namespace backend {
namespace {

using foundation::GlobalSettings;

using TTSControllerTest = ReadingApp;

TEST_F(TTSControllerTest, ReadsATextAndTellsWhenItIsOver) {
    SpeakEnglish();
    Say("One banana.");
    AwaitSound();
    EXPECT_EQ(over, std::vector<std::string>());
    EXPECT_TRUE(HearsUntilTheEndOf("One banana."));
    EXPECT_FALSE(HearsIn(10));

    const auto requests = TakeRequests();
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(requests[0].method + " " + requests[0].target, "POST /v1/text:synthesize");
    EXPECT_EQ(requests[0].Header("X-Goog-Api-Key"), "the key");
    EXPECT_EQ(requests[0].Header("Content-Type"), "application/json; charset=utf-8");
    EXPECT_EQ(requests[0].body,
              R"({"input":{"text":"One banana."},"voice":{"languageCode":"en-US","name":"en-US-Friendly"},)"
              R"("audioConfig":{"audioEncoding":"MP3","pitch":1.0,"speakingRate":1.0}})");
    for (const std::string& line : log.Take()) {
        EXPECT_EQ(line.find("the key"), std::string::npos) << line;
        EXPECT_EQ(line.find("banana"), std::string::npos) << line;
    }
}

TEST_F(TTSControllerTest, ANewSpeechEndsTheOldOneAndOutlivesItsTime) {
    SpeakEnglish();
    Say("First.");
    AwaitSound();
    const std::string longer = "The second one is much longer than the first, and nothing ends it before its time.";
    Say(longer);
    EXPECT_EQ(over, std::vector<std::string>{"First."});
    Listen();  // the old one fades away
    EXPECT_FALSE(HearsIn(1));
    EXPECT_TRUE(HearsUntilTheEndOf(longer));
    EXPECT_FALSE(HearsIn(20));
    EXPECT_EQ(over, (std::vector<std::string>{"First.", longer}));
}

TEST_F(TTSControllerTest, WhatWasCancelledIsNotHeardWhenItArrivesLate) {
    SpeakEnglish();
    const std::string request = TTSDataBank::ToJson("Late");
    const std::string speech = homeserver::Client(server.Port()).Send("POST", "/v1/text:synthesize", request).body;
    FailNext({{.body = speech}});
    Say("Late");
    while (TakeRequests().empty()) std::this_thread::yield();
    TTSController::CancelTextToSpeech();
    EXPECT_EQ(over, std::vector<std::string>{"Late"});
    FramesUntil([this] { return !web.Busy(); });
    EXPECT_FALSE(HearsIn(20));
}

TEST_F(TTSControllerTest, AFailureIsLoggedAndTheScreenGoesOn) {
    SpeakEnglish();
    const struct {
        Reply reply;
        const char* step;  // that the log names; none: there is nothing to hear, and that is no failure
    } cases[]{
        {HangUp(), "PostToTTSService"},
        {Refusal(), "PostToTTSService"},
        {Nonsense(), "ConvertRawToClip"},
        {{.body = R"({"audioContent":5})"}, "ConvertRawToClip"},
        {{.body = R"({"audioContent":"a==="})"}, "ConvertRawToClip"},
        {{.body = R"({"audioContent":"Tm8gc291bmQ="})"}, "ConvertRawToClip"},
        {{.body = R"({"audioContent":""})"}, nullptr},
        {{.body = "{}"}, nullptr},
    };
    for (const auto& [reply, step] : cases) {
        SCOPED_TRACE(reply.body);
        over.clear();
        log.Take();
        FailNext({reply});
        Say("Hello");
        EXPECT_FALSE(HearsUntilTheEndOf("Hello"));
        std::string errors;
        for (const std::string& line : log.Take(engine::LogLevel::Error)) errors += line;
        EXPECT_EQ(errors.empty(), step == nullptr) << errors;
        if (step) EXPECT_NE(errors.find(std::string("during ") + step), std::string::npos) << errors;
        EXPECT_FALSE(HearsIn(5));
    }
}

TEST_F(TTSControllerTest, TakesTheVoiceOfTheLanguageOnceItIsKnown) {
    Frame();
    EXPECT_EQ(TTSDataBank::ToJson("Hi"), "NO_DATA_PRESENT");
    GlobalSettings& settings = GlobalSettings::Current();
    settings.SettingsAcquired = true;
    settings.RegionLanguages["IL_iw"] = {.Language = "IL_iw", .CsvVersion = "1", .TTSVoice = "he-IL-Standard-B"};
    engine::Folders folders{.data = app.folders.data, .cache = app.folders.cache, .content = app.folders.data};
    app.files.Save(app.folders.data / "FontsDicts/IL_iw.json", R"({"scripting": "RTL"})");
    app.world.Provide(folders);
    auto& resolver = app.world.Persistent().Add("resolver").Add<foundation::LocalizationResolver>();
    resolver.download = [](const std::string&, auto onTable, auto) { onTable("key,,IL_iw\nHI,,shalom\n"); };
    resolver.InitializeProperties("IL_iw");
    Frame();
    Frame();
    ASSERT_TRUE(TTSDataBank::CurrentData);
    EXPECT_EQ(TTSDataBank::CurrentData->voice.languageCode, "he-IL");
    EXPECT_EQ(TTSDataBank::CurrentData->voice.name, "he-IL-Standard-B");

    TTSDictionFixer fixer{.patternFixes = {{"km", "kilometres"}, {"metres", "meters"}}};
    EXPECT_EQ(fixer.Fix("1,234.5 km, 12, a7."), "5.4321 kilometers, 21, a7.");
    resolver.GetObject().Destroy();
    EXPECT_EQ(fixer.Fix("12 km"), "12 kilometers");
}

TEST_F(TTSControllerTest, ASceneHasOneReaderHoweverManyNeedIt) {
    controller->GetObject().Destroy();
    Frame();
    for (const char* text : {"One", "Two"})
        app.world.ActiveScene().Add(text).Add<TTSInitializer>().controller = MakeSpeech;
    Frame();
    EXPECT_EQ(app.world.FindAll<TTSController>().size(), 1u);
}

}  // namespace
}  // namespace backend
