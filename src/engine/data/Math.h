#pragma once
#include <algorithm>
#include <array>
#include <cmath>

// Vectors, turns and matrices: y up, z forward, left-handed, column vectors. Angles are in degrees.

struct Vec2 {
  float x = 0, y = 0;
  friend constexpr bool operator==(Vec2, Vec2) = default;
  friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend constexpr Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
  friend constexpr Vec2 operator*(Vec2 a, float by) { return {a.x * by, a.y * by}; }
  friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend constexpr Vec2 operator/(Vec2 a, float by) { return {a.x / by, a.y / by}; }
  constexpr Vec2& operator+=(Vec2 b) { return *this = *this + b; }
  float Length() const { return std::hypot(x, y); }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;
  constexpr Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  constexpr Vec3(Vec2 flat) : x(flat.x), y(flat.y) {}
  friend constexpr bool operator==(const Vec3&, const Vec3&) = default;
  friend constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend constexpr Vec3 operator-(Vec3 a) { return {-a.x, -a.y, -a.z}; }
  friend constexpr Vec3 operator*(Vec3 a, float by) { return {a.x * by, a.y * by, a.z * by}; }
  friend constexpr Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
  friend constexpr Vec3 operator/(Vec3 a, float by) { return {a.x / by, a.y / by, a.z / by}; }
  constexpr Vec3& operator+=(Vec3 b) { return *this = *this + b; }
  constexpr Vec2 Flat() const { return {x, y}; }
  float Length() const { return std::sqrt(x * x + y * y + z * z); }
  Vec3 Normalized() const {  // too short to have a direction: zero
    const float length = Length();
    return length > 1e-5f ? *this / length : Vec3();
  }
};
constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }

struct Vec4 {
  float x = 0, y = 0, z = 0, w = 0;
  friend constexpr bool operator==(const Vec4&, const Vec4&) = default;
};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  friend constexpr bool operator==(const Color&, const Color&) = default;
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  friend constexpr Color operator*(Color c, Color d) { return {c.r * d.r, c.g * d.g, c.b * d.b, c.a * d.a}; }
};

// A rectangle from its lower left corner.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  friend constexpr bool operator==(const Rect&, const Rect&) = default;
  constexpr float Right() const { return x + width; }
  constexpr float Top() const { return y + height; }
  constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  constexpr Vec2 Size() const { return {width, height}; }
  constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
  constexpr Rect Intersection(const Rect& b) const {
    const float left = std::max(x, b.x), low = std::max(y, b.y);
    return {left, low, std::max(0.f, std::min(Right(), b.Right()) - left), std::max(0.f, std::min(Top(), b.Top()) - low)};
  }
  constexpr bool IsEmpty() const { return !(width > 0) || !(height > 0); }
  constexpr Rect Union(const Rect& b) const {  // the smallest around both; an empty one doesn't count
    if (IsEmpty() || b.IsEmpty()) return IsEmpty() ? b : *this;
    const float left = std::min(x, b.x), low = std::min(y, b.y);
    return {left, low, std::max(Right(), b.Right()) - left, std::max(Top(), b.Top()) - low};
  }
};

struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;
  friend constexpr bool operator==(const Quaternion&, const Quaternion&) = default;
  static Quaternion FromAxis(Vec3 axis, float degrees);
  static Quaternion FromAngles(Vec3 degrees);             // about z, then x, then y
  static Quaternion Looking(Vec3 forward, Vec3 up = {0, 1, 0});
  Vec3 Angles() const;                                    // within 0 to 360
  Quaternion Normalized() const;
  constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
};
Quaternion operator*(const Quaternion& a, const Quaternion& b);
Vec3 operator*(const Quaternion& turn, Vec3 v);
Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t);  // normalised

struct Matrix4 {
  std::array<float, 16> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};  // column after column
  float operator()(int row, int column) const { return m[std::size_t(column * 4 + row)]; }
  float& operator()(int row, int column) { return m[std::size_t(column * 4 + row)]; }
  static Matrix4 Of(Vec3 position, const Quaternion& rotation, Vec3 scale);
  static Matrix4 Orthographic(const Rect& view, float near, float far);
  Vec3 Point(Vec3 p) const;      // an affine point: the last row is not looked at
  Vec3 Direction(Vec3 d) const;  // without the translation
  friend constexpr bool operator==(const Matrix4&, const Matrix4&) = default;
  Matrix4 Inverse() const;       // of a matrix that can't be inverted: the zero matrix
};
Matrix4 operator*(const Matrix4& a, const Matrix4& b);

constexpr float Lerp(float a, float b, float t) { return a + (b - a) * t; }
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
constexpr Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
constexpr Color Lerp(Color a, Color b, float t) {
  return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}
