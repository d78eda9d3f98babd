#pragma once
#include <algorithm>
#include <cmath>

#include "base/Format.h"
#include "engine/data/Math.h"

namespace VectorExtensions {

inline Vec3 SmoothStep(Vec3 from, Vec3 to, float t) {
  t = std::clamp(t, 0.f, 1.f);
  return Lerp(from, to, t * t * (3 - 2 * t));
}
inline std::string ToV3String(Vec3 v) { return Format("{0}, {1}, {2}", v.x, v.y, v.z); }
inline Vec3 ZeroY(Vec3 v) { return {v.x, 0, v.z}; }
inline Vec3 RotateAroundY(Vec3 v, Vec3 other) { return {v.x, other.y, v.z}; }

inline float Angle(Vec3 a, Vec3 b) {  // in degrees
  const float lengths = a.Length() * b.Length();
  return lengths > 0 ? std::acos(std::clamp(Dot(a, b) / lengths, -1.f, 1.f)) * 57.29578f : 0;
}
// With a sign: positive to the left, seen from above.
inline float AngleWith(Vec3 a, Vec3 b) { return a.x * b.z - a.z * b.x >= 0 ? Angle(a, b) : -Angle(a, b); }

inline Vec3 To3DXZ(Vec2 v, float y = 0) { return {v.x, y, v.y}; }
inline Vec3 To3DXY(Vec2 v, float z = 0) { return {v.x, v.y, z}; }
inline Vec3 To3DYZ(Vec2 v, float x = 0) { return {x, v.x, v.y}; }
inline Vec2 To2DXZ(Vec3 v) { return {v.x, v.z}; }
inline Vec2 To2DXY(Vec3 v) { return {v.x, v.y}; }
inline Vec2 To2DYZ(Vec3 v) { return {v.y, v.z}; }

inline Vec2 Perp(Vec2 v) { return {-v.y, v.x}; }  // a quarter turn to the left

inline Vec4 Proj(Vec4 v, Vec4 onto) {  // onto something without a direction: zero
  const float square = onto.x * onto.x + onto.y * onto.y + onto.z * onto.z + onto.w * onto.w;
  if (square < 1e-10f) return {};
  const float part = (v.x * onto.x + v.y * onto.y + v.z * onto.z + v.w * onto.w) / square;
  return {onto.x * part, onto.y * part, onto.z * part, onto.w * part};
}
inline Vec3 Proj(Vec3 v, Vec3 onto) {
  const Vec4 part = Proj(Vec4{v.x, v.y, v.z, 0}, Vec4{onto.x, onto.y, onto.z, 0});
  return {part.x, part.y, part.z};
}
inline Vec2 Proj(Vec2 v, Vec2 onto) { return To2DXY(Proj(To3DXY(v), To3DXY(onto))); }
inline Vec4 Rej(Vec4 v, Vec4 from) {
  const Vec4 part = Proj(v, from);
  return {v.x - part.x, v.y - part.y, v.z - part.z, v.w - part.w};
}
inline Vec3 Rej(Vec3 v, Vec3 from) { return v - Proj(v, from); }
inline Vec2 Rej(Vec2 v, Vec2 from) { return v - Proj(v, from); }

}  // namespace VectorExtensions
