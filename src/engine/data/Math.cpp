#include "engine/data/Math.h"

namespace {

constexpr float Radians = 3.14159265358979f / 180;

float Positive(float degrees) {
  const float turned = std::fmod(degrees, 360.f);
  return turned < 0 ? turned + 360 : turned;
}

}  // namespace

Quaternion Quaternion::FromAxis(Vec3 axis, float degrees) {
  const Vec3 v = axis.Normalized() * std::sin(degrees * Radians / 2);
  return {v.x, v.y, v.z, std::cos(degrees * Radians / 2)};
}

Quaternion Quaternion::FromAngles(Vec3 degrees) {
  return FromAxis({0, 1, 0}, degrees.y) * FromAxis({1, 0, 0}, degrees.x) * FromAxis({0, 0, 1}, degrees.z);
}

Quaternion Quaternion::Looking(Vec3 forward, Vec3 up) {
  const Vec3 z = forward.Normalized();
  if (z == Vec3()) return {};
  Vec3 x = Cross(up, z).Normalized();
  if (x == Vec3()) x = Cross(std::abs(z.y) > 0.9f ? Vec3(0, 0, -z.y) : Vec3(0, 1, 0), z).Normalized();
  const Vec3 y = Cross(z, x);
  const float trace = x.x + y.y + z.z;
  if (trace > 0) {
    const float s = std::sqrt(trace + 1) * 2;
    return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
  }
  if (x.x > y.y && x.x > z.z) {
    const float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
    return {s / 4, (x.y + y.x) / s, (z.x + x.z) / s, (y.z - z.y) / s};
  }
  if (y.y > z.z) {
    const float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
    return {(x.y + y.x) / s, s / 4, (y.z + z.y) / s, (z.x - x.z) / s};
  }
  const float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
  return {(z.x + x.z) / s, (y.z + z.y) / s, s / 4, (x.y - y.x) / s};
}

Vec3 Quaternion::Angles() const {
  const Vec3 forward = *this * Vec3(0, 0, 1), up = *this * Vec3(0, 1, 0), right = *this * Vec3(1, 0, 0);
  const float pitch = std::asin(std::clamp(-forward.y, -1.f, 1.f));
  const bool upright = std::abs(forward.y) < 0.99999f;
  const float yaw = upright ? std::atan2(forward.x, forward.z) : std::atan2(-right.z, right.x);
  const float roll = upright ? std::atan2(right.y, up.y) : 0;
  return {Positive(pitch / Radians), Positive(yaw / Radians), Positive(roll / Radians)};
}

Quaternion Quaternion::Normalized() const {
  const float length = std::sqrt(x * x + y * y + z * z + w * w);
  return length > 1e-5f ? Quaternion{x / length, y / length, z / length, w / length} : Quaternion();
}

Quaternion operator*(const Quaternion& a, const Quaternion& b) {
  return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
          a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vec3 operator*(const Quaternion& turn, Vec3 v) {
  const Vec3 axis{turn.x, turn.y, turn.z};
  const Vec3 twice = Cross(axis, v) * 2;
  return v + twice * turn.w + Cross(axis, twice);
}

Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t) {
  const float side = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w < 0 ? -1 : 1;
  return Quaternion{Lerp(a.x, b.x * side, t), Lerp(a.y, b.y * side, t), Lerp(a.z, b.z * side, t), Lerp(a.w, b.w * side, t)}.Normalized();
}

Matrix4 Matrix4::Of(Vec3 position, const Quaternion& rotation, Vec3 scale) {
  const Vec3 x = rotation * Vec3(scale.x, 0, 0), y = rotation * Vec3(0, scale.y, 0), z = rotation * Vec3(0, 0, scale.z);
  return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
}

Matrix4 Matrix4::Orthographic(const Rect& view, float near, float far) {
  Matrix4 p;
  p(0, 0) = 2 / view.width;
  p(1, 1) = 2 / view.height;
  p(2, 2) = 2 / (far - near);
  p(0, 3) = -(view.x + view.Right()) / view.width;
  p(1, 3) = -(view.y + view.Top()) / view.height;
  p(2, 3) = -(far + near) / (far - near);
  return p;
}

Vec3 Matrix4::Point(Vec3 p) const { return Direction(p) + Vec3(m[12], m[13], m[14]); }

Vec3 Matrix4::Direction(Vec3 d) const {
  return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z, m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

Matrix4 Matrix4::Inverse() const {
  // By elimination on the matrix and the identity side by side.
  double rows[4][8] = {};
  for (int r = 0; r < 4; ++r) {
    for (int c = 0; c < 4; ++c) rows[r][c] = (*this)(r, c);
    rows[r][4 + r] = 1;
  }
  for (int c = 0; c < 4; ++c) {
    int pivot = c;
    for (int r = c + 1; r < 4; ++r)
      if (std::abs(rows[r][c]) > std::abs(rows[pivot][c])) pivot = r;
    if (std::abs(rows[pivot][c]) < 1e-20) return {{}};
    std::swap(rows[c], rows[pivot]);
    for (int k = 7; k >= c; --k) rows[c][k] /= rows[c][c];
    for (int r = 0; r < 4; ++r)
      for (int k = 7; r != c && k >= c; --k) rows[r][k] -= rows[r][c] * rows[c][k];
  }
  Matrix4 inverse;
  for (int r = 0; r < 4; ++r)
    for (int c = 0; c < 4; ++c) inverse(r, c) = float(rows[r][4 + c]);
  return inverse;
}

Matrix4 operator*(const Matrix4& a, const Matrix4& b) {
  Matrix4 product;
  for (int r = 0; r < 4; ++r)
    for (int c = 0; c < 4; ++c) {
      float sum = 0;
      for (int k = 0; k < 4; ++k) sum += a(r, k) * b(k, c);
      product(r, c) = sum;
    }
  return product;
}
