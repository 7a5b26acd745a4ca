#include "backend/speech/TTSController.h"

#include "backend/requests/RequestCaller.h"
#include "backend/speech/TTSConverter.h"
#include "backend/speech/TTSDataBank.h"
#include "engine/core/World.h"
#include "engine/sound/SoundBoard.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/Speaker.h"
#include "engine/web/WebClient.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/language/LocalizationResolver.h"
#include "foundation/log/Logger.h"
#include "foundation/settings/GlobalSettings.h"

namespace backend {

using foundation::GlobalSettings, foundation::LocalizationResolver, foundation::Logger;
namespace Extensions = foundation::Extensions;

void TTSController::OnCreate() {
    sound_ = GetObject().Get<engine::Speaker>();
    OnCall.Add(*this, &TTSController::OperateTTS);
    OnCancel.Add(*this, &TTSController::CancelTTS);
}

void TTSController::OnEnable() {
    if (voiceChosen_) return;
    Extensions::WaitUntilPredicate(
        *this,
        [this] {
            return testing || (GlobalSettings::Current().SettingsAcquired && LocalizationResolver::LocalizationReady());
        },
        [this] { Initialize(); });
}

void TTSController::Initialize() {
    const auto voice =
        testing ? testingVoice : GlobalSettings::Current().TryGetVoiceTTS(LocalizationResolver::GameLanguage);
    voiceChosen_ = true;
    if (voice) TTSDataBank::SetDataParameters(voice->substr(0, 5), *voice);
}

void TTSController::OperateTTS(const std::string& text, const Action& onDone) {
    CancelTTS();
    tempOnDone_ = onDone;
    GetWorld().System<ReadingAloud>().now = true;
    Logger::Log(this, "OperateTTS: Sending data to translate...");
    request_ =
        communicator.PostToTTSService(GetWorld().System<engine::WebClient>(), TTSDataBank::ToJson(dictFix.Fix(text)),
                                      TTSConverter(GetWorld()), [this](engine::WebResult& result) { OnReply(result); });
}

void TTSController::CancelTTS() {
    Logger::Log(this, "Canceling current TextToSpeech.");
    EndSpeech();
}

void TTSController::EndSpeech() {
    request_.Cancel();
    StopRoutine(end_);
    if (sound_) sound_->Stop();
    TriggerAndReleaseOnDone();
}

void TTSController::OnReply(engine::WebResult& result) {
    const Action release = [this] { TriggerAndReleaseOnDone(); };
    if (!result.Ok()) {
        const bool arrived = result.kind == engine::WebResult::Kind::DataError;
        return CatchError(arrived ? "ConvertRawToClip" : "PostToTTSService", result.error, release);
    }
    Logger::Log(this, "OperateTTS: PostToTTSService = success");
    const auto& clip = result.Decoded<TTSConverter::Clip>();
    if (!clip) return release();
    Logger::Log(this, "OperateTTS: ConvertRawToClip = successs");
    sound_->PlayOneShot(clip);
    end_ = Extensions::Delay(*this, clip->Seconds(), release);
}

void TTSController::CatchError(const std::string& step, const std::string& error, const Action& callback) {
    Logger::LogError(this, "Error encountered in TTS system during " + step + ":\n" + error);
    Extensions::SelfInvoke(callback);
}

void TTSController::TriggerAndReleaseOnDone() {
    GetWorld().System<ReadingAloud>().now = false;
    Extensions::SelfInvoke(std::exchange(tempOnDone_, {}));
}

engine::Object& MakeSpeech(engine::Object& parent) {
    const NetworkAPI& servers = RequestCaller::Instance()->Servers();
    engine::Object& object = parent.Add("Speech");
    object.Add<engine::Speaker>().SetGroup(parent.GetWorld().System<engine::SoundBoard>().Group("speech"));
    TTSController& controller = object.Add<TTSController>();
    controller.communicator = {servers.speech, servers.speechKey};
    return object;
}

}  // namespace backend
