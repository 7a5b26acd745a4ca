#include "accounts/flow/FlowDataBank.h"

#include "accounts/flow/FlowEvents.h"
#include "foundation/log/Logger.h"

namespace accounts {
namespace {

void LogInvalid(const FlowDataBank* bank, EventKey key) {
    foundation::Logger::LogError(bank, "INVALID EVENT DATA! " + NameOf(key));
}

}  // namespace

std::string TextIn(const FlowInput& input, RegDataKey key) {
    const FlowValue* value = input.TryGetValue(key);
    const auto* text = value ? std::get_if<std::string>(value) : nullptr;
    return text ? *text : "";
}

bool FlagIn(const FlowInput& input, RegDataKey key) {
    const FlowValue* value = input.TryGetValue(key);
    const bool* flag = value ? std::get_if<bool>(value) : nullptr;
    return flag && *flag;
}

std::string TakePassword(FlowInput& input) {
    std::string password = TextIn(input, RegDataKey::password);
    input.Remove(RegDataKey::password);
    return password;
}

void FlowDataBank::OnCreate() {
    FlowEvents::Register(EventKey::InputSend, *this, &FlowDataBank::OnInputSend);
    for (const EventKey key : {EventKey::LoginInputSend, EventKey::RegistrationInputSend})
        FlowEvents::Register(key, *this, [this, key](const foundation::EventData& data) { OnInputsSend(key, data); });
}

void FlowDataBank::ReceiveData(RegDataKey key, FlowValue value) { (*Data)[key] = std::move(value); }

void FlowDataBank::OnInputSend(const foundation::EventData& data) {
    const auto input = data.Fetch<foundation::Pair<RegDataKey, FlowValue>>();
    if (!input) return LogInvalid(this, EventKey::InputSend);
    ReceiveData(input->a, input->b);
}

void FlowDataBank::OnInputsSend(EventKey key, const foundation::EventData& data) {
    const auto inputs = data.Fetch<FlowInput>();
    if (!inputs) return LogInvalid(this, key);
    for (const auto& [name, value] : *inputs) ReceiveData(name, value);
}

}  // namespace accounts
