#pragma once

#include <string>

#include "conversation_sdk/core/records/ConversationValues.h"
#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace kivo {

class VoiceCaptureService;

/// What the SDK's conversations have in common.
class KivoControllerBase : public engine::Component {
public:
    virtual void StartRecording();
    virtual void StopRecording();
    virtual void PauseConversation(bool /*isPause*/) {}

    /// Empty when there is none.
    const std::string& GetCurrentConversationId() const { return currentConversationId_; }
    const ConversationValues& GetCurrentContext() const { return currentLoopContext_; }
    const std::string& GetLastStreamingRequestId() const { return lastRequestId_; }

    engine::Signal<const std::string&> OnPartialTextReceived;  ///< each caption of a reply

protected:
    engine::Ref<VoiceCaptureService> capture_;
    std::string currentConversationId_, lastRequestId_;
    ConversationValues currentLoopContext_;  // sent with every turn
};

}  // namespace kivo
