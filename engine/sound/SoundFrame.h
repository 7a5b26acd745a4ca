#pragma once

namespace engine {

/// One moment of sound: what the left and the right speaker get, from -1 to 1. All sound in memory is stereo.
struct SoundFrame {
    float left, right;  // not set to 0 here: the mixer uses large arrays of them

    constexpr SoundFrame operator+(SoundFrame o) const { return {left + o.left, right + o.right}; }
    constexpr SoundFrame operator-(SoundFrame o) const { return {left - o.left, right - o.right}; }
    constexpr SoundFrame operator*(float s) const { return {left * s, right * s}; }
    constexpr SoundFrame& operator+=(SoundFrame o) { return *this = *this + o; }
    constexpr bool operator==(const SoundFrame&) const = default;
};

}  // namespace engine
