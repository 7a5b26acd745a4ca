#include "conversation_sdk/voice/controllers/FlowLines.h"

#include <chrono>
#include <thread>

#include "engine/data/Base64.h"

namespace kivo {
namespace {

constexpr std::chrono::milliseconds kPace(10);
constexpr std::size_t kWorthALine = 512;  // bytes

}  // namespace

void OutgoingMessages::Add(InteractWebSocketMessage message) {
    std::lock_guard lock(mutex_);
    messages_.push_back(std::move(message));
}

std::vector<InteractWebSocketMessage> OutgoingMessages::TakeAll() {
    std::lock_guard lock(mutex_);
    return std::exchange(messages_, {});
}

FlowLines::FlowLines(const InteractRequest& request, Opening opening, std::shared_ptr<Utterance> utterance,
                     std::shared_ptr<OutgoingMessages> outgoing, std::stop_token stop)
    : utterance_(std::move(utterance)), outgoing_(std::move(outgoing)), stop_(std::move(stop)) {
    Add(InteractWebSocketMessage::CreateDataMessage(request));
    if (opening == Opening::None) return;
    const bool isResume = opening == Opening::Resume;
    Add(InteractWebSocketMessage::CreateTextMessage(isResume ? "[resume conversation]" : "."));
    Add(InteractWebSocketMessage::CreateInputCompleteMessage());
    isComplete_ = true;
}

std::optional<std::string> FlowLines::Next() {
    while (lines_.empty() && !isComplete_ && !stop_.stop_requested()) {
        std::this_thread::sleep_for(kPace);
        TakeSpeech();
    }
    if (lines_.empty()) return std::nullopt;
    std::string line = std::move(lines_.front());
    lines_.pop_front();
    return line;
}

void FlowLines::TakeSpeech() {
    bool isSilenced = false, isInputComplete = false;
    for (const InteractWebSocketMessage& message : outgoing_->TakeAll()) {
        Add(message);
        isSilenced |= message.Type == "vad_silenced";
        isInputComplete |= message.Type == "input_complete";
    }
    if (isInputComplete) return;

    const VoiceCaptureState state = utterance_->State();
    const bool isRecording = state == VoiceCaptureState::Recording;
    const bool isAllSent = !isRecording && utterance_->IsAllDataProcessed() && audio_.empty();
    while (const auto page = utterance_->TakePage()) audio_ += *page;
    if (!audio_.empty() && (!isRecording || isSilenced || audio_.size() >= kWorthALine))
        Add(InteractWebSocketMessage::CreateAudioMessage(engine::EncodeBase64(std::exchange(audio_, {}))));
    if (state == VoiceCaptureState::Interrupted) Add(InteractWebSocketMessage::CreateInterruptMessage());
    isComplete_ = isAllSent || state == VoiceCaptureState::Interrupted;
}

}  // namespace kivo
