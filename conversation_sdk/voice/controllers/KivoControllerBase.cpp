#include "conversation_sdk/voice/controllers/KivoControllerBase.h"

#include "conversation_sdk/voice/hearing/VoiceCaptureService.h"

namespace kivo {

void KivoControllerBase::StartRecording() {
    if (capture_) capture_->StartRecording();
}

void KivoControllerBase::StopRecording() {
    if (capture_) capture_->StopRecording();
}

}  // namespace kivo
