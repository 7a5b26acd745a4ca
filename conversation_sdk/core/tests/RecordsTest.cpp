#include <gtest/gtest.h>

#include "conversation_sdk/core/Json.h"
#include "conversation_sdk/core/records/InteractResponse.h"
#include "conversation_sdk/core/records/InteractWebSocketMessage.h"
#include "conversation_sdk/core/records/ServiceRecords.h"

namespace kivo {
namespace {

TEST(RecordsTest, ARequestHasItsFieldsInOrderAndNothingThatIsMissing) {
    InteractRequest request{.conversation_id = "c", .input_audio_format = "audio/ogg", .expected_phoneme = ""};
    EXPECT_EQ(request.ToJson(), R"({"conversation_id":"c","input_audio_format":"audio/ogg","with_audio":false,)"
                                R"("dry_run":false,"expected_phoneme":""})");
    request = {.values = ConversationValues(), .with_audio = true};
    request.SetConsent(AudioRecordingConsent::ExplicitFalse);
    EXPECT_EQ(request.ToJson(),
              R"({"values":{},"with_audio":true,"dry_run":false,"consent_to_audio_recording":false})");
}

TEST(RecordsTest, OtherRecordsSayWhatIsMissing) {
    EXPECT_EQ(Json::Serialize(AuthRequest{.client_id = "i", .client_secret = "s"}),
              R"({"client_id":"i","client_secret":"s","user_id":null})");
    EXPECT_EQ(Json::Serialize(ValuesRequest()), R"({"values":null})");
    EXPECT_EQ(Json::Serialize(ValuesRequest{.values = ConversationValues{{"a", 1}}}), R"({"values":{"a":1}})");
}

TEST(RecordsTest, AWebSocketMessageHasOnlyWhatItsTypeNeeds) {
    EXPECT_EQ(InteractWebSocketMessage::CreateInterruptMessage().ToJson(), R"({"type":"interrupt"})");
    EXPECT_EQ(InteractWebSocketMessage::CreateAudioMessage("QQ==").ToJson(), R"({"type":"audio","data":"QQ=="})");
    EXPECT_EQ(InteractWebSocketMessage::CreateDataMessage(InteractRequest()).ToJson(),
              R"({"type":"data","data":{"with_audio":false,"dry_run":false}})");
}

TEST(RecordsTest, AReplyLineMayLackAnything) {
    const auto line = Json::Deserialize<InteractResponse>(R"({"type":"subtitles","characters":null,"unknown":[1]})");
    EXPECT_EQ(line.type, "subtitles");
    EXPECT_FALSE(line.text);
    EXPECT_TRUE(line.characters.empty());
    for (const char* text : {"{\"type\":", "[]", "3", R"({"text":3})"})
        EXPECT_THROW(Json::Deserialize<InteractResponse>(text), std::exception) << text;
}

TEST(RecordsTest, ALineForTheLogShowsLittleOfItsSound) {
    const auto line = Json::Deserialize<InteractResponse>(
        R"({"type":"audio","audio":"abcdefghijklmnopqrstuvwxyz","source_name":"interaction"})");
    EXPECT_EQ(line.ToString(), "Type: audio Audio: abcdefghijklmnopqrst Boolean: False SourceName: interaction ");
}

}  // namespace
}  // namespace kivo
