#include "conversation_sdk/core/turns/RequestLines.h"

#include <chrono>
#include <thread>

#include "conversation_sdk/core/telemetry/KivoLog.h"
#include "conversation_sdk/core/telemetry/TelemetryService.h"
#include "conversation_sdk/core/transport/IHttpService.h"
#include "engine/core/Log.h"
#include "engine/data/Base64.h"
#include "engine/data/Json.h"

namespace kivo {
namespace {

constexpr std::chrono::milliseconds kBeforeTheFirst(50), kBetweenPasses(10);
constexpr std::size_t kEnoughSound = 512;  // bytes that are worth a line while the child speaks

}  // namespace

RequestLines::RequestLines(std::shared_ptr<Utterance> utterance, const std::string& request)
    : utterance_(std::move(utterance)) {
    Send(R"({"type": "data", "data": )" + request + "}");
}

std::optional<std::string> RequestLines::operator()() {
    if (passes_ == 0 && !due_.empty()) std::this_thread::sleep_for(kBeforeTheFirst);
    while (due_.empty()) {
        if (hasEnded_) return {};
        if (passes_++ > 0) std::this_thread::sleep_for(kBetweenPasses);
        Pass();
    }
    std::string line = std::move(due_.front());
    due_.pop_front();
    return line;
}

void RequestLines::End() {
    KivoLog::Log("Process audio stream end: " + ToText(utterance_->State()) +
                 std::to_string(utterance_->PagesWaiting()));
    Send(kEndOfStream);
    hasEnded_ = true;
}

bool RequestLines::SendSound() {
    const bool isRecording = utterance_->State() == VoiceCaptureState::Recording;
    if (!isRecording && sound_.empty() && utterance_->IsAllDataProcessed()) {
        KivoLog::Log("Processing complete");
        return false;
    }
    if (const auto page = utterance_->TakePage()) sound_ += *page;
    if (isRecording && sound_.size() < kEnoughSound) return true;
    KivoLog::Log("Sending accumulated audio bytes: " + std::to_string(sound_.size()));
    Send(R"({"type": "audio", "data": ")" + engine::EncodeBase64(std::exchange(sound_, {})) + R"("})");
    return true;
}

HttpRequestLines::HttpRequestLines(std::shared_ptr<Utterance> utterance, const std::string& request,
                                   std::stop_token stop, std::function<std::string()> expectedPhoneme,
                                   ActivityRef streamUserAudio)
    : RequestLines(std::move(utterance), request),
      stop_(std::move(stop)),
      expectedPhoneme_(std::move(expectedPhoneme)),
      streamUserAudio_(std::move(streamUserAudio)) {}

void HttpRequestLines::Pass() {
    if (stop_.stop_requested() || GetUtterance().State() == VoiceCaptureState::Interrupted) {
        KivoLog::Log("Voice capture service interrupted");
        Send(R"({"type": "interrupt"})");
        TelemetryService::EndActivity(streamUserAudio_, true);
        Finish();
    } else if (!SendSound()) {
        Finish();
    }
}

void HttpRequestLines::Finish() {
    if (const std::string phoneme = expectedPhoneme_(); !phoneme.empty()) {
        engine::LogInfo("Sending expected phoneme");
        Send(R"({"type": "expected_phoneme", "phoneme": )" + engine::WriteJson(phoneme) + "}");
    }
    engine::LogInfo("Sending input complete");
    Send(R"({"type": "input_complete"})");
    TelemetryService::EndActivity(streamUserAudio_);
    End();
}

WebSocketRequestLines::WebSocketRequestLines(std::shared_ptr<Utterance> utterance, const std::string& request,
                                             std::shared_ptr<SpeechMarks> marks, std::stop_token stop)
    : RequestLines(std::move(utterance), request), marks_(std::move(marks)), stop_(std::move(stop)) {}

void WebSocketRequestLines::Pass() {
    if (stop_.stop_requested()) return End();
    if (marks_->isSilenced.exchange(false)) {
        KivoLog::Log("Voice capture service silence detected - sending vad silenced");
        Send(R"({"type": "vad_silenced"})");
    }
    if (marks_->isHardTimeout.exchange(false)) {
        KivoLog::Log("Voice capture service hard timeout detected - sending finished speaking");
        Send(R"({"type": "finished_speaking"})");
    }
    if (GetUtterance().State() == VoiceCaptureState::Interrupted) {
        KivoLog::Log("Voice capture service interrupted");
        Send(R"({"type": "interrupt"})");
    }
    if (!SendSound()) End();
}

}  // namespace kivo
