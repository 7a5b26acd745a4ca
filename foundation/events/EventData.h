#pragma once

#include <any>
#include <concepts>
#include <optional>
#include <string>

#include "foundation/log/TypeName.h"

namespace foundation {

/// What an event carries: one value of any type that has a TypeName, or nothing.
///
/// The listener asks for exactly the type that was sent: a derived record is sent as its base, text as std::string.
class EventData final {
public:
    static constexpr char kTypeName[] = "foundation::EventData";

    EventData() = default;
    EventData(const char* text) : EventData(std::string(text)) {}
    template <class T>
        requires(!std::same_as<T, EventData>)
    EventData(T value) : type_(TypeName<T>::Get()), value_(std::move(value)) {}

    /// Empty when there is no payload.
    const std::string& ObjectType() const { return type_; }

    /// The payload, or none and a line in the log when it is of another type.
    template <class T>
    std::optional<T> Fetch() const {
        if (const T* value = std::any_cast<T>(&value_)) return *value;
        LogMismatch(TypeName<T>::Get());
        return std::nullopt;
    }

private:
    void LogMismatch(const std::string& requested) const;

    std::string type_;
    std::any value_;
};

}  // namespace foundation
