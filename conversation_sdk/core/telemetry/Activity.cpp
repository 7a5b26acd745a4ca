#include "conversation_sdk/core/telemetry/Activity.h"

#include <cxxabi.h>

#include <cstdlib>
#include <random>
#include <typeinfo>

namespace kivo {
namespace {

std::string RandomBytes(std::size_t count) {
    std::random_device random;
    std::string bytes;
    while (bytes.size() < count) bytes += char(random());
    return bytes;
}

std::string TypeOf(const std::exception& error) {
    const char* const name = typeid(error).name();
    const std::unique_ptr<char, void (*)(void*)> readable(abi::__cxa_demangle(name, nullptr, nullptr, nullptr),
                                                          std::free);
    return readable ? readable.get() : name;
}

}  // namespace

Activity::Activity(std::string name) : name_(std::move(name)), spanId_(RandomBytes(8)) {
    record_.name = name_;
    record_.traceId = RandomBytes(16);
    record_.spanId = spanId_;
}

std::string Activity::TraceId() const {
    std::lock_guard lock(mutex_);
    return record_.traceId;
}

void Activity::SetParent(const Activity& parent) {
    std::string traceId = parent.TraceId();
    std::lock_guard lock(mutex_);
    if (stopped_) return;
    record_.traceId = std::move(traceId);
    record_.parentSpanId = parent.spanId_;
}

void Activity::SetTag(const std::string& key, std::variant<std::string, std::int64_t> value) {
    std::lock_guard lock(mutex_);
    if (stopped_) return;
    std::erase_if(record_.tags, [&](const Tag& tag) { return tag.first == key; });
    record_.tags.emplace_back(key, std::move(value));
}

void Activity::SetProblem(const std::string& description) {
    std::lock_guard lock(mutex_);
    if (!stopped_) record_.problem = description;
}

void Activity::SetStartTime(Time time) {
    std::lock_guard lock(mutex_);
    if (!stopped_) record_.start = time;
}

void Activity::SetEndTime(Time time) {
    std::lock_guard lock(mutex_);
    if (!stopped_) record_.end = time;
}

void Activity::AddException(const std::exception& error) {
    std::lock_guard lock(mutex_);
    if (stopped_) return;
    record_.events.push_back(
        {.time = std::chrono::system_clock::now(), .type = TypeOf(error), .message = error.what()});
}

void Activity::Start() {
    std::lock_guard lock(mutex_);
    if (!record_.start) record_.start = std::chrono::system_clock::now();
}

bool Activity::Stop() {
    std::lock_guard lock(mutex_);
    if (stopped_) return false;
    if (!record_.end) record_.end = std::chrono::system_clock::now();
    return stopped_ = true;
}

Activity::Record Activity::Snapshot() const {
    std::lock_guard lock(mutex_);
    return record_;
}

}  // namespace kivo
