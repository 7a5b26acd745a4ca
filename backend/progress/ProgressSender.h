#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/data/OrderedMap.h"

namespace backend {

/// Takes the changes of the children's progress, and what they have selected, to the server, in as few requests as
/// whoever calls Send likes.
///
/// What the server doesn't accept waits, for the child whom it belongs to, and goes with the next Send. Nothing is sent
/// by itself; what is left when the app ends is kept by UnsentDeeds. Before a switch to another child, a pause, a
/// logout and the end of the app:
///
///     sender.SendAll();
///     co_await engine::Until([&] { return !sender.IsSending(); });  // or until patience ends
class ProgressSender final {
public:
    enum class Kind { Stats, Tasks, Items, Selections };

    /// The newest change of a stat, task or item counts. Selections are a single one, whose type is the whole
    /// ChildProfile::GetSelectionUpdate.
    struct Change {
        std::string type;
        int value = 0;
    };
    using Changes = engine::OrderedMap<std::string, Change>;  // by name

    /// Makes the request. Its answer, whether the server has accepted the changes, must come exactly once.
    using Request = std::function<void(Kind kind, const std::string& childUuid, const std::string& json,
                                       std::function<void(bool accepted)> answer)>;

    explicit ProgressSender(Request request) : request_(std::move(request)) {}

    void Add(Kind kind, const std::string& childUuid, const std::string& name, const Change& change);
    /// The same with all changes of a request, which an earlier run of the app has left.
    void AddAll(Kind kind, const std::string& childUuid, const std::string& json);
    void Send(Kind kind);
    void SendAll();
    /// At a logout: another parent may not send them.
    void Forget() { queues_.clear(); }

    /// How many changes wait for Send.
    int QueueSize(Kind kind) const;
    bool IsSending() const;
    /// What the server may not know yet, the oldest first.
    Changes GetUnsent(Kind kind, const std::string& childUuid) const;
    /// Calls the function with what a Send would send now.
    void ForWaiting(const std::function<void(Kind kind, const std::string& childUuid, const std::string& json)>&) const;

private:
    /// The changes of one kind of one child. One request is underway at a time: an older value must not arrive last.
    struct Queue {
        Kind kind;
        std::string childUuid;
        Changes waiting, underway;
        bool sendAgain = false;

        Changes All() const;
    };
    void Send(const std::shared_ptr<Queue>& queue);

    std::map<std::pair<Kind, std::string>, std::shared_ptr<Queue>> queues_;
    const Request request_;
};

}  // namespace backend
