#pragma once

#include <string>
#include <vector>

namespace hub {

/// The way that a child has walked: the first room, the one behind its door, and so on to the one where it is now.
class SpaceStack final {
public:
    /// To a room on the way, the child goes back, and forgets what lay behind it.
    void Enter(const std::string& code);
    /// To the room before. The first one can't be left.
    void Return();
    void Clear() { codes_.clear(); }

    /// Empty before the first room.
    const std::string& Current() const;

private:
    std::vector<std::string> codes_;
};

}  // namespace hub
