#include "conversation_sdk/voice/hearing/SileroVadDetector.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "conversation_sdk/voice/Pcm.h"

namespace kivo {
namespace {

using Settings = SileroVadDetector::Settings;
using Segments = std::vector<SileroSpeechSegment>;

std::int64_t Window(const Settings& settings) { return settings.samplingRate == 16000 ? 512 : 256; }
double Samples(const Settings& settings, double milliseconds) { return settings.samplingRate * milliseconds / 1000; }

/// Cuts a recording at pauses that are long enough. Speech that is too long is cut at its latest short pause.
class Cutter final {
public:
    explicit Cutter(const Settings& settings) : settings_(settings) {}

    Segments Cut(std::span<const float> probabilities, std::int64_t samples) {
        std::int64_t place = 0;
        for (const float probability : probabilities) {
            Take(probability, place);
            place += Window(settings_);
        }
        if (isSpeech_ && double(samples - start_) > Samples(settings_, settings_.minSpeechMs)) Keep(samples);
        return std::move(found_);
    }

private:
    void Take(float probability, std::int64_t place) {
        const bool isVoice = probability >= settings_.threshold;
        if (isVoice) {
            if (pause_ != 0 && next_ < lastPause_) next_ = place;
            pause_ = 0;
            if (!isSpeech_) return Begin(place);
        }
        if (isSpeech_ && double(place - start_) > Longest()) {
            if (lastPause_ == 0) return End(place);
            const std::int64_t next = next_ < lastPause_ ? 0 : next_;
            End(lastPause_);
            if (next != 0) Begin(next);
        }
        constexpr float kThresholdGap = .15f;
        if (isSpeech_ && probability < settings_.threshold - kThresholdGap) TakeSilence(place);
    }

    void TakeSilence(std::int64_t place) {
        if (pause_ == 0) pause_ = place;
        const auto silence = double(place - pause_);
        constexpr double kWorthACutMs = 98;
        if (silence > Samples(settings_, kWorthACutMs)) lastPause_ = pause_;
        if (silence < Samples(settings_, settings_.minSilenceMs)) return;
        if (double(pause_ - start_) > Samples(settings_, settings_.minSpeechMs))
            End(pause_);
        else
            Forget();
    }

    double Longest() const {
        return double(settings_.samplingRate) * settings_.maxSpeechSeconds - double(Window(settings_)) -
               2 * Samples(settings_, settings_.speechPadMs);
    }
    void Begin(std::int64_t place) {
        isSpeech_ = true;
        start_ = place;
    }
    void Keep(std::int64_t end) { found_.push_back({.StartOffset = start_, .EndOffset = end}); }
    void End(std::int64_t end) {
        Keep(end);
        Forget();
    }
    void Forget() {
        isSpeech_ = false;
        start_ = pause_ = lastPause_ = next_ = 0;
    }

    const Settings& settings_;
    Segments found_;
    bool isSpeech_ = false;
    std::int64_t start_ = 0;
    std::int64_t pause_ = 0;      // where silence may have begun, or 0
    std::int64_t lastPause_ = 0;  // the last one that was worth a cut, or 0
    std::int64_t next_ = 0;       // where speech went on after it
};

void Pad(Segments& segments, std::int64_t pad, std::int64_t samples) {
    if (segments.empty()) return;
    segments.front().StartOffset = std::max<std::int64_t>(segments.front().StartOffset - pad, 0);
    for (std::size_t i = 1; i < segments.size(); ++i) {
        const std::int64_t gap = segments[i].StartOffset - segments[i - 1].EndOffset;
        const std::int64_t each = gap < 2 * pad ? gap / 2 : pad;
        segments[i - 1].EndOffset += each;
        segments[i].StartOffset -= each;
    }
    segments.back().EndOffset = std::min(segments.back().EndOffset + pad, samples);
}

Segments Merged(const Segments& segments) {
    Segments merged;
    for (const SileroSpeechSegment& segment : segments) {
        if (merged.empty() || segment.StartOffset > merged.back().EndOffset)
            merged.push_back(segment);
        else
            merged.back().EndOffset = std::max(merged.back().EndOffset, segment.EndOffset);
    }
    return merged;
}

}  // namespace

SileroVadDetector::SileroVadDetector(std::string onnxModelData, const Settings& settings)
    : settings_(settings), model_(std::move(onnxModelData)) {
    if (settings.samplingRate != 8000 && settings.samplingRate != 16000)
        throw std::invalid_argument("Sampling rate not support, only available for [8000, 16000]");
}

Segments SileroVadDetector::FindSpeech(std::span<const float> probabilities, std::int64_t samples,
                                       const Settings& settings) {
    Segments segments = Cutter(settings).Cut(probabilities, samples);
    Pad(segments, std::int64_t(Samples(settings, settings.speechPadMs)), samples);
    segments = Merged(segments);
    const auto seconds = [&](std::int64_t offset) {
        return std::floor(double(offset) / settings.samplingRate * 1000) / 1000;
    };
    for (SileroSpeechSegment& segment : segments) {
        segment.StartSecond = seconds(segment.StartOffset);
        segment.EndSecond = seconds(segment.EndOffset);
    }
    return segments;
}

Segments SileroVadDetector::GetSpeechSegmentList(std::span<const float> samples) {
    model_.ResetStates();
    std::vector<float> probabilities;
    const auto window = std::size_t(Window(settings_));
    for (std::size_t at = 0; at < samples.size(); at += window) {
        const auto piece = samples.subspan(at, std::min(window, samples.size() - at));
        std::vector<float> chunk(piece.begin(), piece.end());
        chunk.resize(window);
        probabilities.push_back(model_.Call({std::move(chunk)}, settings_.samplingRate).front());
    }
    return FindSpeech(probabilities, std::int64_t(samples.size()), settings_);
}

Segments SileroVadDetector::GetSpeechSegmentList(std::string_view pcm) {
    std::vector<float> samples(pcm.size() / 2);
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = PcmSample(pcm, i);
    return GetSpeechSegmentList(samples);
}

}  // namespace kivo
