#pragma once

#include <functional>
#include <optional>

namespace kivo {

/// An asynchronous sequence, such as the lines of a reply that is still being made. A call waits for the next piece; it
/// returns none at the end, and throws what went wrong. Only one thread at a time may read it, never the main thread.
/// Dropping the lines of an HTTP reply early closes its connection.
template <class T>
using Sequence = std::function<std::optional<T>()>;

}  // namespace kivo
