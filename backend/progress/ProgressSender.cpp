#include "backend/progress/ProgressSender.h"

#include <algorithm>

#include "backend/replies/Members.h"
#include "engine/data/Json.h"

namespace backend {
namespace {

using engine::Json;

std::string ToJson(ProgressSender::Kind kind, const ProgressSender::Changes& changes) {
    using enum ProgressSender::Kind;
    if (kind == Selections) return changes.begin()->second.type;
    Json json;
    for (const auto& [name, change] : changes) {
        if (kind == Stats)
            json[name] = {{"type", change.type}, {"value", change.value}};
        else if (kind == Tasks)
            json.push_back({{"uid", name}, {"type", change.type}});
        else
            json.push_back({{"uid", name}, {"type", change.type}, {"value", change.value}});
    }
    return engine::WriteJson(json);
}

}  // namespace

ProgressSender::Changes ProgressSender::Queue::All() const {
    Changes all = underway;
    for (const auto& [name, change] : waiting) all[name] = change;
    return all;
}

void ProgressSender::Add(Kind kind, const std::string& childUuid, const std::string& name, const Change& change) {
    auto& queue = queues_[{kind, childUuid}];
    if (!queue) queue = std::make_shared<Queue>(Queue{kind, childUuid});
    queue->waiting[name] = change;
}

void ProgressSender::AddAll(Kind kind, const std::string& childUuid, const std::string& json) {
    const Json changes = ParseReply(json);
    for (const auto& [name, change] : changes.items())
        Add(kind, childUuid, kind == Kind::Stats ? name : change.at("uid").get<std::string>(),
            {change.at("type"), change.value("value", 0)});
}

void ProgressSender::SendAll() {
    for (const Kind kind : {Kind::Stats, Kind::Tasks, Kind::Items, Kind::Selections}) Send(kind);
}

void ProgressSender::Send(Kind kind) {
    for (const auto& [key, queue] : queues_)
        if (queue->kind == kind && !queue->waiting.Empty()) Send(queue);
}

void ProgressSender::Send(const std::shared_ptr<Queue>& queue) {
    queue->sendAgain = !queue->underway.Empty();
    if (queue->sendAgain) return;
    std::swap(queue->waiting, queue->underway);
    const auto answer = [this, sent = std::weak_ptr(queue)](bool accepted) {
        const auto current = sent.lock();
        if (!current) return;
        if (!accepted) current->waiting = current->All();
        current->underway.Clear();
        if (current->sendAgain) Send(current);
    };
    request_(queue->kind, queue->childUuid, ToJson(queue->kind, queue->underway), answer);
}

int ProgressSender::QueueSize(Kind kind) const {
    int size = 0;
    for (const auto& [key, queue] : queues_)
        if (queue->kind == kind) size += int(queue->waiting.Count());
    return size;
}

bool ProgressSender::IsSending() const {
    return std::ranges::any_of(queues_, [](const auto& entry) { return !entry.second->underway.Empty(); });
}

void ProgressSender::ForWaiting(
    const std::function<void(Kind, const std::string&, const std::string&)>& function) const {
    for (const auto& [key, queue] : queues_)
        if (!queue->waiting.Empty()) function(queue->kind, queue->childUuid, ToJson(queue->kind, queue->waiting));
}

ProgressSender::Changes ProgressSender::GetUnsent(Kind kind, const std::string& childUuid) const {
    const auto queue = queues_.find({kind, childUuid});
    return queue == queues_.end() ? Changes() : queue->second->All();
}

}  // namespace backend
