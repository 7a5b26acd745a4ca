#include "conversation_sdk/voice/hearing/SileroVadService.h"

#include "conversation_sdk/core/telemetry/KivoLog.h"
#include "conversation_sdk/voice/hearing/SileroVadOnnxModel.h"
#include "engine/core/World.h"

namespace kivo {

SileroVadService::SileroVadService(const std::string& onnxModelData, float speechThreshold, int minSilenceDurationMs,
                                   int speechPadMs, int samplingRate, float toSilenceThreshold,
                                   int minSpeechDetectionMs, int minSpeechDurationMs)
    : samplingRate_(samplingRate),
      model_(std::make_unique<SileroVadOnnxModel>(onnxModelData)),
      detector_(*this, samplingRate,
                {.threshold = speechThreshold,
                 .toSilenceThreshold = toSilenceThreshold,
                 .minSilenceMs = float(minSilenceDurationMs),
                 .speechPadMs = float(speechPadMs),
                 .minSpeechDetectionMs = minSpeechDetectionMs,
                 .minSpeechMs = float(minSpeechDurationMs)}) {}

SileroVadService::~SileroVadService() = default;

std::optional<SpeechBuffer> SileroVadService::AddAudio(std::span<const float> audioChunk) {
    if (!model_) return std::nullopt;
    const double now = engine::World::Current().clock.realNow;
    return detector_.Add(audioChunk, GetSpeechProbability(audioChunk), {now, engine::WallClock::Now()});
}

void SileroVadService::SetThreshold(float minSilenceDurationMs, float threshold, float toSilenceThreshold,
                                    float hardTimeoutMs, int minSpeechDetectionMs) {
    SpeechDetector::Settings settings = detector_.GetSettings();
    settings.minSilenceMs = minSilenceDurationMs;
    settings.threshold = threshold;
    settings.toSilenceThreshold = toSilenceThreshold;
    settings.hardTimeoutMs = int(hardTimeoutMs);
    settings.minSpeechDetectionMs = minSpeechDetectionMs;
    detector_.Set(settings);
    KivoLog::Log("[VAD] Settings set: " + std::to_string(threshold) + " and toSilenceThreshold: " +
                 std::to_string(toSilenceThreshold) + " and timeout: " + std::to_string(minSilenceDurationMs) +
                 "(min silence samples: " + std::to_string(detector_.Samples(minSilenceDurationMs)) +
                 ") and hardTimeoutMs: " + std::to_string(hardTimeoutMs));
}

void SileroVadService::Reset() {
    KivoLog::Log("[VAD] ===== Reset/Stop =====");
    if (model_) model_->ResetStates();
    detector_.Reset();
}

void SileroVadService::Dispose() { model_.reset(); }

float SileroVadService::GetSpeechProbability(std::span<const float> audioChunk) {
    return model_->Call({{audioChunk.begin(), audioChunk.end()}}, samplingRate_).front();
}

}  // namespace kivo
