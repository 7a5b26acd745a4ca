#pragma once

namespace blocknumber {

struct Fraction {
    int Numerator = 0, Denominator = 1;

    float Value() const { return Denominator == 0 ? 0 : float(Numerator) / float(Denominator); }
    bool operator==(const Fraction&) const = default;
};

/// A fraction as it is written with a whole part: 7/4 is 1 and 3/4.
struct FullFraction {
    int IntegerPart = 0;
    Fraction FractionPart;

    explicit FullFraction(const Fraction& fraction)
        : IntegerPart(fraction.Denominator == 0 ? 0 : fraction.Numerator / fraction.Denominator),
          FractionPart{fraction.Numerator - IntegerPart * fraction.Denominator, fraction.Denominator} {}
};

}  // namespace blocknumber
