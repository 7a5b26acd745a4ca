#include "conversation_sdk/core/records/InteractRequest.h"

namespace kivo {
namespace {

template <class T>
void Write(engine::Json& json, const char* key, const std::optional<T>& value) {
    if (value) json[key] = *value;
}

}  // namespace

engine::Json ToJson(const ConversationValues& values) {
    engine::Json json = engine::Json::object();
    for (const auto& [name, value] : values) json[name] = value;
    return json;
}

void InteractRequest::SetConsent(AudioRecordingConsent consent) {
    consent_to_audio_recording.reset();
    if (consent != AudioRecordingConsent::None)
        consent_to_audio_recording = consent == AudioRecordingConsent::ExplicitTrue;
}

std::string InteractRequest::ToJson() const {
    engine::Json json = engine::Json::object();
    Write(json, "conversation_id", conversation_id);
    Write(json, "previous_conversation_id", previous_conversation_id);
    Write(json, "input_text", input_text);
    Write(json, "input_audio", input_audio);
    Write(json, "audio_format", audio_format);
    Write(json, "input_audio_format", input_audio_format);
    if (values) json["values"] = kivo::ToJson(*values);
    Write(json, "persona_id", persona_id);
    json["with_audio"] = with_audio;
    Write(json, "output_audio_format", output_audio_format);
    json["dry_run"] = dry_run;
    Write(json, "expected_phoneme", expected_phoneme);
    Write(json, "language", language);
    if (llm_settings) json["llm_settings"] = {{"max_tokens", llm_settings->max_tokens}};
    Write(json, "standalone_calls", standalone_calls);
    Write(json, "interrupt_at_char", interrupt_at_char);
    Write(json, "consent_to_audio_recording", consent_to_audio_recording);
    return engine::WriteJson(json);
}

}  // namespace kivo
