#pragma once

#include <cmath>

namespace engine {

/// A point in space, or a way. x grows to the right, y away from whoever looks, z upwards.
struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator*(float s) const { return {x * s, y * s, z * s}; }
    constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    constexpr bool operator==(const Vec3&) const = default;

    float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
constexpr Vec3 Lerp(Vec3 from, Vec3 to, float t) { return from + (to - from) * t; }
/// One long; nothing for nothing.
inline Vec3 Normalized(Vec3 v) {
    const float length = v.Length();
    return length > 1e-6f ? v * (1 / length) : Vec3{};
}

}  // namespace engine
