#pragma once

#include <functional>
#include <memory>
#include <string>

#include "conversation_sdk/core/records/ConversationValues.h"
#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace backend {
struct ChildProfile;
}

namespace voicehost {

/// What all conversations of the app have in common.
class KivoControllerBase : public engine::Component {
public:
    using Child = std::shared_ptr<const backend::ChildProfile>;
    using OnFailure = std::function<void(const std::string& reason)>;

    virtual void Init(const Child&, const std::function<void()>& /*onSuccess*/, const OnFailure&) {}
    virtual void StartRecording();
    virtual void StopRecording();
    virtual void PauseConversation(bool /*isPause*/) {}

    const std::string& GetCurrentConversationId() const { return currentConversationId_; }
    const kivo::ConversationValues& GetCurrentContext() const { return currentLoopContext_; }
    const std::string& GetLastStreamingRequestId() const { return lastRequestId_; }

    engine::Signal<const std::string&> OnPartialTextReceived;  ///< what is being said, sentence by sentence

protected:
    std::string currentConversationId_, lastRequestId_;
    kivo::ConversationValues currentLoopContext_;
};

}  // namespace voicehost
