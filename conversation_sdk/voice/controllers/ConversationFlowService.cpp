#include "conversation_sdk/voice/controllers/ConversationFlowService.h"

#include <stdexcept>

#include "conversation_sdk/core/settings/KivoSDKSettings.h"
#include "conversation_sdk/core/transport/WebSocketService.h"
#include "conversation_sdk/voice/controllers/TurnFailure.h"
#include "conversation_sdk/voice/hearing/VoiceCaptureService.h"
#include "conversation_sdk/voice/playback/AudioStreamer.h"
#include "conversation_sdk/voice/replies/Characters.h"
#include "conversation_sdk/voice/replies/InteractionProcessingService.h"
#include "engine/core/Object.h"
#include "engine/data/Json.h"

namespace kivo {

void ConversationFlowService::Init(SdkCalls& sdk, WebSocketService& socket, VoiceCaptureService& capture,
                                   InteractionProcessingService& replies) {
    if (sdk_) return;
    sdk_ = &sdk;
    socket_ = &socket;
    capture_ = capture;
    replies_ = &replies;
    capture.OnSpoke.Add(*this, &ConversationFlowService::OnSpoke);
    capture.OnSilenced.Add(*this, [this] { outgoing_->Add(InteractWebSocketMessage::CreateVadSilencedMessage()); });
    capture.OnHardTimeout.Add(*this,
                              [this] { outgoing_->Add(InteractWebSocketMessage::CreateInputCompleteMessage()); });
    capture.OnTimeout.Add(*this, [this] { Tell(ConversationEventType::LongTimeoutTriggered); });
    audioStreamer_ =
        AudioStreamer::Add(*this, "KivoSDKAudioStreamer_ConversationFlowService", sdk.Settings().audioOutputSettings);
    audioStreamer_->OnPlaybackTimeUpdate.Add(*this, [&replies](float time) { replies.AudioPlaybackTimeUpdate(time); });
    audioStreamer_->OnPlaybackComplete.Add(*this, [this] {
        if (currentState_ == State::Playing || currentState_ == State::RecordingStart) SetState(State::PlayingComplete);
    });
}

void ConversationFlowService::RunConversationFlow(std::string componentId, std::string personaId,
                                                  ConversationValues values, std::string resumeConversationId) {
    if (!sdk_) throw std::logic_error("ConversationFlowService is not initialized - call Init first");
    if (currentState_ != State::Idle)
        throw std::logic_error("Conversation flow already running - call StopConversation first");
    componentId_ = std::move(componentId);
    personaId_ = std::move(personaId);
    values_ = std::move(values);
    conversation_ = {};
    SetState(State::Processing);
    StartRoutine(RunTurn(std::move(resumeConversationId), Interrupting::No, FlowLines::Opening::Start));
}

void ConversationFlowService::ResumeConversationFlow() {
    StopConversationFlow();
    conversation_ = {};
    SetState(State::Processing);
    StartRoutine(RunTurn(conversationId_, Interrupting::No, FlowLines::Opening::Resume));
}

void ConversationFlowService::StopConversationFlow() {
    if (currentState_ == State::Idle) return;
    if (capture_) capture_->StopRecording();
    conversation_.request_stop();
    turn_.request_stop();
    charactersShown_ = 0;
    if (audioStreamer_) audioStreamer_->Flush();
    outgoing_->TakeAll();
    // Nobody waits for either of them.
    static_cast<void>(workers_.Run({}, [socket = socket_](std::stop_token) { socket->Close(); }));
    if (!componentId_.empty() && !conversationId_.empty())
        static_cast<void>(sdk_->InterruptConversation(componentId_, conversationId_, {}));
    SetState(State::Idle);
}

void ConversationFlowService::ClearConversation() {
    conversationId_.clear();
    componentId_.clear();
}

void ConversationFlowService::SetState(State state) {
    if (std::exchange(currentState_, state) == state) return;
    using Type = ConversationEventType;
    if (state == State::Processing || state == State::RecordingStart) Tell(Type::Loading);
    if (state == State::PlayerSpoke) Tell(Type::PlayerSpoke);
    if (state == State::Playing) Tell(Type::PlayingAudio);
    if (state == State::PlayingComplete) Tell(Type::PlayingAudioComplete);
}

InteractRequest ConversationFlowService::MakeRequest(const std::string& conversationId,
                                                     Interrupting interrupting) const {
    InteractRequest request;
    request.input_audio_format = "audio/ogg";
    if (!conversationId.empty()) request.conversation_id = conversationId;
    request.values = values_;
    request.persona_id = personaId_;
    request.with_audio = true;
    request.SetConsent(sdk_->GetConsentToAudioRecording());
    if (interrupting == Interrupting::Yes && charactersShown_ > 0)
        request.interrupt_at_char = std::int32_t(charactersShown_ / 2);
    return request;
}

engine::Routine<> ConversationFlowService::RunTurn(std::string conversationId, Interrupting interrupting,
                                                   FlowLines::Opening opening) {
    turn_.request_stop();
    turn_ = {};
    const std::stop_token stop = turn_.get_token();
    outgoing_->TakeAll();
    audioStreamer_->Flush();
    const auto lines = std::make_shared<FlowLines>(MakeRequest(conversationId, interrupting), opening,
                                                   capture_->CurrentUtterance(), outgoing_, stop);
    const OnPartialResponse listener = engine::WhileAlive(*this, [this, stop](const ConversationResult& event) {
        if (!stop.stop_requested()) OnReply(event);
    });
    try {
        co_await sdk_->EnsureAuthenticatedOrThrowAsync(stop);
        co_await workers_.Run(stop, [=, socket = socket_, replies = replies_,
                                     path = "components/" + componentId_ + "/interact-ws"](std::stop_token ending) {
            socket->Connect(path, ending);
            auto [headers, reply] =
                socket->PostStreamingRequestStreamedAsyncV2([lines] { return lines->Next(); }, ending);
            return replies->ProcessStreamedResponseFromString(std::move(reply), headers, listener, ending,
                                                              "interaction", false);
        });
    } catch (const std::exception& error) {
        if (!IsWorthTelling(std::current_exception(), stop)) co_return;
        SetState(State::Error);
        Tell(ConversationEventType::Error, ErrorData{"Network error " + std::string(error.what())});
    }
}

void ConversationFlowService::OnSpoke() {
    if (currentState_ == State::Idle || currentState_ == State::Error) return;  // somebody else's conversation
    capture_->SetKeepConversionForTurnTaker(true);
    const bool isNewTurn = currentState_ == State::RecordingStart || currentState_ == State::Playing ||
                           currentState_ == State::PlayingComplete;
    const auto interrupting = audioStreamer_->IsStreaming() ? Interrupting::Yes : Interrupting::No;
    SetState(State::PlayerSpoke);
    if (isNewTurn) StartRoutine(RunTurn(conversationId_, interrupting, FlowLines::Opening::None));
}

void ConversationFlowService::OnReply(const ConversationResult& event) {
    using Type = ConversationEventType;
    if (audioStreamer_->Take(event)) {
        SetState(State::Playing);
        ListenAgain();
    }
    switch (event.MessageType) {
        case MessageType::headers:
            return SetConversationId(event.Headers);
        case MessageType::text_sentence_synced:
            charactersShown_ += ToCharacters(event.Text).size();
            return Tell(Type::TextReceived, TextReceivedData{event.Text});
        case MessageType::interaction_complete:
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
        case MessageType::metadata:
            return OnMetadata(event);
        case MessageType::error:
            return Tell(Type::Error, ErrorData{event.Text});
        default:
            return;
    }
}

void ConversationFlowService::OnMetadata(const ConversationResult& event) {
    SetConversationId(event.Headers);
    const auto metadata = engine::ParseJson(event.RawMetadata);
    if (!metadata || !metadata->is_object()) return;
    const auto stillTalking = metadata->find("user_still_talking");
    if (stillTalking == metadata->end() || !stillTalking->is_boolean() || stillTalking->get<bool>()) return;
    capture_->StopRecording();
    outgoing_->Add(InteractWebSocketMessage::CreateInputCompleteMessage());
}

void ConversationFlowService::SetConversationId(const Headers& headers) {
    const std::string* id = ConversationIdIn(headers);
    if (!id) return;
    conversationId_ = *id;
    charactersShown_ = 0;
    Tell(ConversationEventType::ConversationStarted, ConversationStartedData{conversationId_});
}

void ConversationFlowService::ListenAgain() {
    capture_->StopRecording();
    SetState(State::RecordingStart);
    capture_->StartRecording();
}

}  // namespace kivo
