#pragma once

#include <functional>
#include <memory>
#include <string>

#include "conversation_sdk/voice/hearing/IVADService.h"
#include "conversation_sdk/voice/hearing/SpeechDetector.h"

namespace kivo {

class SileroVadOnnxModel;

/// Asks the model about each chunk, and the rules what that means.
class SileroVadService final : public IVADService {
public:
    /// Throws std::runtime_error when no model can be run here.
    SileroVadService(const std::string& onnxModelData, float speechThreshold, int minSilenceDurationMs, int speechPadMs,
                     int samplingRate, float toSilenceThreshold, int minSpeechDetectionMs, int minSpeechDurationMs);
    ~SileroVadService() override;

    std::optional<SpeechBuffer> AddAudio(std::span<const float> audioChunk) override;
    void SetThreshold(float minSilenceDurationMs, float threshold, float toSilenceThreshold, float hardTimeoutMs,
                      int minSpeechDetectionMs) override;
    void Reset() override;
    void Dispose() override;

private:
    float GetSpeechProbability(std::span<const float> audioChunk);

    const int samplingRate_;
    std::unique_ptr<SileroVadOnnxModel> model_;  // none once disposed
    SpeechDetector detector_;
};

}  // namespace kivo
