#pragma once

namespace foundation {

/// Two values that travel together: Pair{true, progress}.
template <class A, class B = A>
struct Pair {
    A a{};
    B b{};

    bool operator==(const Pair&) const = default;
};

}  // namespace foundation
