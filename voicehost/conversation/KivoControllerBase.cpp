#include "voicehost/conversation/KivoControllerBase.h"

#include "conversation_sdk/facade/KivoSDK.h"
#include "conversation_sdk/voice/hearing/VoiceCaptureService.h"

namespace voicehost {

void KivoControllerBase::StartRecording() {
    if (auto* capture = kivo::KivoSDK::VoiceCapture()) capture->StartRecording();
}

void KivoControllerBase::StopRecording() {
    if (auto* capture = kivo::KivoSDK::VoiceCapture()) capture->StopRecording();
}

}  // namespace voicehost
