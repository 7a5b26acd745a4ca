#include "homeserver/conversation/Conversations.h"

#include <algorithm>

#include "homeserver/store/Keys.h"

namespace homeserver {
namespace {

constexpr std::size_t kMostTalks = 500;  // the one not used for longest is forgotten first

}  // namespace

std::shared_ptr<RunningTurn> Conversations::Begin(TurnStart start) {
    if (start.conversation.empty()) start.conversation = RandomName();
    auto running = std::make_shared<RunningTurn>();
    running->conversation = start.conversation;
    {
        std::lock_guard lock(mutex_);
        Talk& talk = Find(start.conversation);
        talk.values.update(start.values);
        start.values = talk.values;
    }
    running->turn =
        answerer_->Begin(start, [outlet = &running->outlet](const Json& line) { return outlet->Say(line); });
    std::lock_guard lock(mutex_);
    Find(start.conversation).turn = running;
    return running;
}

void Conversations::Interrupt(const std::string& conversation) {
    std::shared_ptr<RunningTurn> running;
    {
        std::lock_guard lock(mutex_);
        running = Find(conversation).turn.lock();
    }
    if (running) running->turn->Interrupt();
}

Json Conversations::Values(const std::string& conversation) {
    std::lock_guard lock(mutex_);
    return Find(conversation).values;
}

void Conversations::SetValues(const std::string& conversation, const Json& values) {
    std::lock_guard lock(mutex_);
    if (values.is_object()) Find(conversation).values.update(values);
}

Conversations::Talk& Conversations::Find(const std::string& id) {
    if (!talks_.contains(id) && talks_.size() >= kMostTalks)
        talks_.erase(std::ranges::min_element(talks_, {}, [](const auto& each) { return each.second.number; }));
    Talk& talk = talks_[id];
    talk.number = ++begun_;
    return talk;
}

}  // namespace homeserver
