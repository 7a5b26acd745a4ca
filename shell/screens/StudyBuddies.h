#pragma once

#include <algorithm>
#include <array>
#include <functional>
#include <memory>
#include <string>

namespace backend {
struct ChildProfile;
}

namespace shell {

/// Their pictures are "buddies/maple-happy" and so on.
inline const std::array<std::string, 2> kStudyBuddies{"maple", "sprig"};

/// The one that a child has chosen; the first one for a child who hasn't.
inline const std::string& FindStudyBuddy(const std::string& guideId) {
    const auto chosen = std::ranges::find(kStudyBuddies, guideId);
    return chosen == kStudyBuddies.end() ? kStudyBuddies.front() : *chosen;
}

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
