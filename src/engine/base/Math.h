#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

constexpr float PIXELS_PER_UNIT = 100;
constexpr float RADIANS_PER_DEGREE = std::numbers::pi_v<float> / 180;

struct Vec2 {
    float x = 0, y = 0;

    float Length() const { return std::hypot(x, y); }
    Vec2 Normalized() const { return Length() > 0 ? *this / Length() : Vec2{}; }

    float& operator[](int axis) { return axis == 0 ? x : y; }
    float operator[](int axis) const { return axis == 0 ? x : y; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
    constexpr Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
    constexpr Vec2 operator*(Vec2 other) const { return {x * other.x, y * other.y}; }
    constexpr Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
    constexpr Vec2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
    constexpr Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    constexpr Vec2& operator-=(Vec2 other) { return *this = *this - other; }
    bool operator==(const Vec2&) const = default;
};

// A point with a depth: y is up, and a smaller z is nearer the viewer.
struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z) : x(x), y(y), z(z) {}
    constexpr Vec3(Vec2 point, float z) : x(point.x), y(point.y), z(z) {}

    constexpr Vec2 XY() const { return {x, y}; }
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    Vec3 Normalized() const { return Length() > 0 ? *this / Length() : Vec3{}; }

    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3 operator+(Vec3 other) const { return {x + other.x, y + other.y, z + other.z}; }
    constexpr Vec3 operator-(Vec3 other) const { return {x - other.x, y - other.y, z - other.z}; }
    constexpr Vec3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
    constexpr Vec3 operator/(float divisor) const { return {x / divisor, y / divisor, z / divisor}; }
    constexpr Vec3& operator+=(Vec3 other) { return *this = *this + other; }
    constexpr Vec3& operator-=(Vec3 other) { return *this = *this - other; }
    bool operator==(const Vec3&) const = default;
};

// Channels from 0 to 1, alpha not multiplied in. White by default, the tint that changes nothing.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Color Hex(unsigned rgb, float alpha = 1) {
        return {(rgb >> 16 & 0xff) / 255.f, (rgb >> 8 & 0xff) / 255.f, (rgb & 0xff) / 255.f, alpha};
    }
    static const Color WHITE, BLACK, CLEAR;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    constexpr Color operator+(Color other) const { return {r + other.r, g + other.g, b + other.b, a + other.a}; }
    constexpr Color operator*(Color other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
    constexpr Color operator*(float factor) const { return {r * factor, g * factor, b * factor, a * factor}; }
    bool operator==(const Color&) const = default;
};
inline constexpr Color Color::WHITE{1, 1, 1, 1}, Color::BLACK{0, 0, 0, 1}, Color::CLEAR{0, 0, 0, 0};

// An upright rectangle from its lower left to its upper right corner.
struct Rect {
    Vec2 min, max;

    static constexpr Rect Around(Vec2 center, Vec2 size) { return {center - size / 2, center + size / 2}; }

    constexpr Vec2 Size() const { return max - min; }
    constexpr float Width() const { return max.x - min.x; }
    constexpr float Height() const { return max.y - min.y; }
    constexpr Vec2 Center() const { return (min + max) / 2; }
    constexpr Vec2 At(Vec2 fraction) const { return min + Size() * fraction; }
    constexpr bool IsEmpty() const { return max.x <= min.x || max.y <= min.y; }

    // The left and bottom edges belong to the rectangle, the right and top ones do not.
    constexpr bool Contains(Vec2 p) const { return p.x >= min.x && p.x < max.x && p.y >= min.y && p.y < max.y; }
    constexpr bool Overlaps(Rect other) const { return !Intersection(other).IsEmpty(); }
    constexpr Vec2 ClosestPoint(Vec2 p) const {
        return {std::max(min.x, std::min(p.x, max.x)), std::max(min.y, std::min(p.y, max.y))};
    }
    constexpr Rect Intersection(Rect other) const {
        return {{std::max(min.x, other.min.x), std::max(min.y, other.min.y)},
                {std::min(max.x, other.max.x), std::min(max.y, other.max.y)}};
    }
    constexpr Rect Including(Vec2 p) const {
        return {{std::min(min.x, p.x), std::min(min.y, p.y)}, {std::max(max.x, p.x), std::max(max.y, p.y)}};
    }
    bool operator==(const Rect&) const = default;
};

// Distances inwards from the four sides of a rectangle.
struct Margins {
    float left = 0, top = 0, right = 0, bottom = 0;

    constexpr Vec2 Total() const { return {left + right, top + bottom}; }
    constexpr Rect Inside(Rect outer) const { return {outer.min + Vec2{left, bottom}, outer.max - Vec2{right, top}}; }
    bool operator==(const Margins&) const = default;
};

// Scales, turns and moves points of the plane: where the two axes and the origin end up.
struct Affine {
    Vec2 xAxis{1, 0}, yAxis{0, 1}, origin;

    static Affine Of(Vec2 position, float degrees, Vec2 scale);  // degrees counter-clockwise

    constexpr Vec2 Direction(Vec2 v) const { return xAxis * v.x + yAxis * v.y; }
    constexpr Vec2 operator*(Vec2 point) const { return Direction(point) + origin; }
    constexpr Affine operator*(const Affine& inner) const {
        return {Direction(inner.xAxis), Direction(inner.yAxis), *this * inner.origin};
    }
    constexpr float Determinant() const { return xAxis.x * yAxis.y - xAxis.y * yAxis.x; }
    Affine Inverse() const;         // of a transform with a scale of 0: one that sends everything to (0, 0)
    Rect Bounds(Rect inner) const;  // the upright rectangle around the transformed one
    bool operator==(const Affine&) const = default;
};

constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
constexpr float Clamp01(float value) { return value > 0 ? std::min(value, 1.f) : 0; }  // not-a-number gives 0

// Exactly `from` at 0 and exactly `to` at 1; goes on beyond both.
template <class T>
constexpr T Lerp(T from, T to, float t) {
    return from * (1 - t) + to * t;
}

// How far `value` lies on the way from `from` to `to`, from 0 to 1; 0 when both are the same.
constexpr float InverseLerp(float from, float to, float value) {
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}

constexpr float MoveTowards(float from, float to, float step) {
    return from < to ? std::min(from + step, to) : std::max(from - step, to);
}
Vec3 MoveTowards(Vec3 from, Vec3 to, float step);

float WrapDegrees(float degrees);  // into 0 to 360, without 360
