#pragma once

namespace foundation {

struct Params final {
    /// Params::IsIn(state, State::Open, State::Done)
    template <class T, class... Values>
    static constexpr bool IsIn(const T& value, const Values&... values) {
        return ((value == values) || ...);
    }
};

}  // namespace foundation
