#include "conversation_sdk/voice/hearing/EncodedUtterance.h"

#include "conversation_sdk/core/telemetry/KivoLog.h"
#include "conversation_sdk/voice/hearing/AudioRecordingService.h"
#include "conversation_sdk/voice/hearing/StreamingEncoder.h"
#include "engine/core/WorkerThread.h"

namespace kivo {

EncodedUtterance::EncodedUtterance() = default;

EncodedUtterance::~EncodedUtterance() = default;

void EncodedUtterance::Open() {
    isOpen_ = true;
    isEncoding_ = true;  // nobody else knows it yet
    state_ = VoiceCaptureState::Recording;
}

void EncodedUtterance::Add(engine::WorkerThread& worker, std::vector<float> samples) {
    worker.Post([self = shared_from_this(), samples = std::move(samples)] {
        self->Encode([&] {
            if (!self->encoder_)
                self->encoder_ = std::make_unique<StreamingEncoder>(AudioRecordingService::SAMPLE_RATE, 1);
            return self->encoder_->ProcessChunk(samples);
        });
    });
}

void EncodedUtterance::End(engine::WorkerThread& worker) {
    if (!isOpen_) return;
    isOpen_ = false;
    state_ = VoiceCaptureState::RecordingFinished;
    worker.Post([self = shared_from_this()] {
        self->Encode([&] { return self->encoder_ ? self->encoder_->FlushPages() : StreamingEncoder::Pages(); });
        self->encoder_.reset();
        std::lock_guard lock(self->mutex_);
        self->isEncoding_ = false;
    });
}

template <class Step>
void EncodedUtterance::Encode(Step step) {
    if (!IsEncoding()) return;
    try {
        StreamingEncoder::Pages pages = step();
        std::lock_guard lock(mutex_);
        if (isEncoding_) std::ranges::move(pages, std::back_inserter(pages_));
    } catch (const std::exception& error) {
        KivoLog::LogError("Task failed: " + std::string(error.what()));
        std::lock_guard lock(mutex_);
        isEncoding_ = false;
    }
}

void EncodedUtterance::Interrupt() {
    if (IsAllDataProcessed()) return;
    isOpen_ = false;
    state_ = VoiceCaptureState::Interrupted;
    std::lock_guard lock(mutex_);
    isEncoding_ = false;
    pages_.clear();
}

bool EncodedUtterance::IsAllDataProcessed() const {
    std::lock_guard lock(mutex_);
    return !isEncoding_ && pages_.empty();
}

std::optional<std::string> EncodedUtterance::TakePage() {
    std::lock_guard lock(mutex_);
    if (pages_.empty()) return std::nullopt;
    std::string page = std::move(pages_.front());
    pages_.pop_front();
    return page;
}

std::size_t EncodedUtterance::PagesWaiting() const {
    std::lock_guard lock(mutex_);
    return pages_.size();
}

bool EncodedUtterance::IsEncoding() const {
    std::lock_guard lock(mutex_);
    return isEncoding_;
}

}  // namespace kivo
