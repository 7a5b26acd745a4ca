#pragma once

#include <string>
#include <type_traits>

#include "foundation/log/TypeName.h"

namespace engine {
class Component;
}

namespace foundation {

/// Whom a log line comes from: an object (`this`), a name where there is no object, or nobody (`nullptr`).
struct Caller final {
    Caller(std::nullptr_t) {}
    Caller(const char* name) : typeName(name) {}
    Caller(const std::string& name) : typeName(name) {}
    template <class T>
    Caller(const T* object) : typeName(object ? TypeName<T>::Get() : "") {
        if constexpr (std::is_convertible_v<const T*, const engine::Component*>) component = object;
    }

    std::string typeName;
    const engine::Component* component = nullptr;  // when the object is one
};

}  // namespace foundation
