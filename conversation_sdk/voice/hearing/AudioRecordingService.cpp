#include "conversation_sdk/voice/hearing/AudioRecordingService.h"

#include "conversation_sdk/core/telemetry/KivoLog.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/sound/Microphone.h"

namespace kivo {
namespace {

engine::Microphones& AllMicrophones() { return engine::World::Current().System<engine::Microphones>(); }

}  // namespace

AudioRecordingService::AudioRecordingService() {
    engine::World& world = engine::World::Current();
    world.afterUpdate.Add(*this, &AudioRecordingService::ReadSamples);
    world.beforeRest.Add(*this, &AudioRecordingService::Rest);
}

AudioRecordingService::~AudioRecordingService() = default;

void AudioRecordingService::Init(bool isRequestMicPermissionOnInit) {
    if (!isRequestMicPermissionOnInit) return;
    RequestMicrophonePermission([](bool granted) {
        KivoLog::Log(std::string("Microphone permission granted on init: ") + (granted ? "True" : "False"));
    });
}

void AudioRecordingService::RequestMicrophonePermission(std::function<void(bool)> onAnswer) {
    AllMicrophones().AskPermission([onAnswer = std::move(onAnswer)](bool granted) {
        if (!granted) engine::LogWarning("Microphone permission not granted. Cannot proceed.");
        onAnswer(granted);
    });
}

void AudioRecordingService::StartRecording() {
    KivoLog::Log("[Recording] Start");
    if (isDisposed_) return;
    RequestMicrophonePermission(engine::WhileAlive(*this, [this, stops = stops_](bool granted) {
        if (granted && stops == stops_) Begin();
    }));
}

void AudioRecordingService::Begin() {
    if (microphone_) return engine::LogWarning("Already recording!");
    const std::vector<std::string> names = AllMicrophones().Names();
    if (names.empty()) return engine::LogError("No microphone device found!");
    KivoLog::Log("Selected microphone device: " + names.front());
    microphone_ = AllMicrophones().Open(names.front(), SAMPLE_RATE);
    isResting_ = false;
}

void AudioRecordingService::StopRecording() {
    KivoLog::Log(std::string("[Recording] StopRecording: isRecording:") + (microphone_ ? "True" : "False"));
    ++stops_;
    microphone_.reset();
}

void AudioRecordingService::Dispose() {
    if (isDisposed_) return;
    StopRecording();
    isDisposed_ = true;
}

void AudioRecordingService::ReadSamples() {
    if (!microphone_) return;
    const std::vector<float> samples = microphone_->Read();
    if (isResting_) {  // the app is back
        isResting_ = false;
        return microphone_->SetPaused(false);
    }
    if (!samples.empty()) OnSamplesRecorded.Raise(samples);
}

void AudioRecordingService::Rest() {
    if (!microphone_) return;
    isResting_ = true;
    microphone_->SetPaused(true);
}

}  // namespace kivo
