#pragma once

#include <functional>
#include <optional>

namespace kivo {

/// An asynchronous sequence, such as the lines of a reply that is still being made. A call waits for the next piece; it
/// gives none at the end, and throws what went wrong. One thread at a time reads it, never the main thread; whoever
/// drops it early closes what it came from.
template <class T>
using Sequence = std::function<std::optional<T>()>;

}  // namespace kivo
