#pragma once

#include <string>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "foundation/containers/Pair.h"

namespace foundation {

/// What log lines call a type. A class of the app brings its name along:
///
///     static constexpr char kTypeName[] = "shell::ProgressData";
///
/// All others have a line here. A type without a name doesn't compile where one is needed.
template <class T>
struct TypeName {
    static std::string Get() { return T::kTypeName; }
};
template <>
inline std::string TypeName<bool>::Get() {
    return "Boolean";
}
template <>
inline std::string TypeName<int>::Get() {
    return "Int32";
}
template <>
inline std::string TypeName<float>::Get() {
    return "Single";
}
template <>
inline std::string TypeName<std::string>::Get() {
    return "String";
}
template <class T>
struct TypeName<std::vector<T>> {
    static std::string Get() { return "List<" + TypeName<T>::Get() + ">"; }
};
template <class Key, class Value>
struct TypeName<engine::OrderedMap<Key, Value>> {
    static std::string Get() { return "Dictionary<" + TypeName<Key>::Get() + ", " + TypeName<Value>::Get() + ">"; }
};
template <class A, class B>
struct TypeName<Pair<A, B>> {
    static std::string Get() { return "Pair<" + TypeName<A>::Get() + ", " + TypeName<B>::Get() + ">"; }
};

}  // namespace foundation
