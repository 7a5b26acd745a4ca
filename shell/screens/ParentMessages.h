#pragma once

#include <memory>
#include <vector>

#include "backend/records/ChildMessage.h"
#include "engine/core/Signal.h"

namespace backend {
struct ChildProfile;
}

namespace shell {

/// Shows a child the kind words that its parents have sent, one after another.
class ParentMessages {
public:
    virtual ~ParentMessages() = default;

    engine::Signal<int> OnMessageRead;  // its id

    virtual void ShowMessages(const std::shared_ptr<backend::ChildProfile>& child,
                              const std::vector<backend::ChildMessage>& messages,
                              const std::vector<backend::MessageEmoji>& emojis) = 0;
};

}  // namespace shell
