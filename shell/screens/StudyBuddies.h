#pragma once

#include <functional>
#include <memory>
#include <string>

namespace backend {
struct ChildProfile;
}

namespace shell {

/// The friend who helps with a few words.
class StudyBuddies {
public:
    virtual ~StudyBuddies() = default;

    /// False when there is no such message. `onEnd` follows when the child has read it; it can say no to a message with
    /// a button to cancel.
    virtual bool ShowMessage(const std::shared_ptr<backend::ChildProfile>& child, const std::string& message,
                             std::function<void()> onEnd, bool addCancelButton = false) = 0;
    virtual void Hide() = 0;
};

}  // namespace shell
