#pragma once

#include <algorithm>
#include <optional>

#include "games/blocknumber/numbers/Fraction.h"

namespace blocknumber {

/// What a block is worth: a plain number, never below 0, or a fraction, which never changes.
class NumberValue final {
public:
    explicit NumberValue(float value) { SetNewNumberValue(value); }
    explicit NumberValue(const Fraction& fraction) : fraction_(fraction) {}

    void SetNewNumberValue(float value) {
        constexpr float kLargest = 2147483648.f;
        if (!fraction_) value_ = std::clamp(value, 0.f, kLargest);
    }
    void AddValue(float added) { SetNewNumberValue(value_ + added); }

    float Value() const { return fraction_ ? fraction_->Value() : value_; }
    const std::optional<Fraction>& AsFraction() const { return fraction_; }

private:
    float value_ = 0;
    std::optional<Fraction> fraction_;
};

}  // namespace blocknumber
