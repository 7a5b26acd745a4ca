#include "conversation_sdk/voice/controllers/KivoStandalone.h"

#include "conversation_sdk/core/KivoSDKException.h"
#include "conversation_sdk/core/settings/KivoSDKSettings.h"
#include "conversation_sdk/core/threads/MainThreadDispatcher.h"
#include "conversation_sdk/voice/controllers/TurnFailure.h"
#include "conversation_sdk/voice/playback/AudioStreamer.h"
#include "conversation_sdk/voice/replies/InteractionProcessingService.h"
#include "engine/core/Object.h"

namespace kivo {
void KivoStandalone::Init(SdkCalls& sdk, InteractionProcessingService& replies) {
    if (sdk_) return;
    sdk_ = &sdk;
    GetObject().KeepAcrossScenes();
    audioStreamer_ = AudioStreamer::Add(*this, "KivoSDKAudioStreamer_Standalone", sdk.Settings().audioOutputSettings);
    audioStreamer_->OnPlaybackTimeUpdate.Add(*this, [&replies](float time) { replies.AudioPlaybackTimeUpdate(time); });
}

engine::Routine<std::optional<ConversationResult>> KivoStandalone::RunStandaloneCalls(
    std::vector<std::string> standaloneCalls, std::string conversationSource, std::string componentId,
    std::string personaId, ConversationValues context, bool isReplyWithAudio, std::string resumeConversationId,
    bool isDryRun) {
    call_ = {};
    SetState(State::PROCESSING);
    if (resumeConversationId.empty()) resumeConversationId = currentConversationId_;
    const std::stop_token stop = call_.get_token();
    const auto listener = engine::WhileAlive(*this, [this, stop](const ConversationResult& event) {
        if (!stop.stop_requested()) OnStreamingDataReceived(event);
    });
    try {
        const StandaloneTurn turn{{.componentId = componentId,
                                   .personaId = personaId,
                                   .isReplyWithAudio = isReplyWithAudio,
                                   .context = context,
                                   .previousConversationId = resumeConversationId},
                                  standaloneCalls,
                                  conversationSource,
                                  isDryRun};
        const ConversationResult result = co_await sdk_->StandaloneCall(turn, listener, stop);
        const std::string* id = ConversationIdIn(result.Headers);
        if (!id) throw std::runtime_error("The service has given the call no id.");
        currentConversationId_ = *id;
        Tell(ConversationEventType::ConversationStarted, ConversationStartedData{currentConversationId_});
        if (stop.stop_requested()) throw Cancelled();
        if (result.SourceTextValues.Empty()) co_return std::nullopt;
        for (const auto& [source, text] : result.SourceTextValues)
            Tell(ConversationEventType::StringValueReceived, StringValueData{source, text});
        co_return result;
    } catch (...) {
        if (IsWorthTelling(std::current_exception(), stop)) OnStateChanged.Raise(State::NETWORK_ERROR);
    }
    co_return std::nullopt;
}

std::string KivoStandalone::StopConversation() {
    call_.request_stop();
    audioStreamer_->Flush();
    SetState(State::IDLE);
    return currentConversationId_;
}

void KivoStandalone::SetState(State state) {
    MainThreadDispatcher::Instance()->Enqueue(engine::WhileAlive(*this, [this, state] {
        currentState_ = state;
        OnStateChanged.Raise(state);
    }));
}

void KivoStandalone::OnStreamingDataReceived(const ConversationResult& event) {
    if (audioStreamer_->Take(event)) SetState(State::PLAYING);
    using Type = ConversationEventType;
    switch (event.MessageType) {
        case MessageType::headers:
            if (const std::string* id = ConversationIdIn(event.Headers)) currentConversationId_ = *id;
            return Tell(Type::InteractionStarted, InteractionStartedData{event.Headers});
        case MessageType::text_sentence_synced:
            return Tell(Type::TextReceived, TextReceivedData{event.Text});
        case MessageType::interaction_complete:
            SetState(State::INTERACTION_COMPLETE);
            StartRoutine(WaitForAudio());
            return Tell(Type::InteractionComplete);
        case MessageType::audio:
            if (!event.AudioData.empty()) Tell(Type::AudioReceived, AudioReceivedData{event.AudioData});
            return;
        case MessageType::stringValue:
            return Tell(Type::StringValueReceived, StringValueData{event.SourceName, event.StringValue});
        case MessageType::boolValue:
            return Tell(Type::BoolValueReceived, BoolValueData{event.SourceName, event.BoolValue});
        case MessageType::image:
            return Tell(Type::ImageReceived, ImageReceivedData{event.SourceName, event.ImageData});
        default:
            return;
    }
}

engine::Routine<> KivoStandalone::WaitForAudio() {
    co_await audioStreamer_->UntilSilent(call_.get_token());
    SetState(State::IDLE);
}

}  // namespace kivo
