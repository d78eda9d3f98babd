#pragma once
#include <algorithm>

#include "engine/loop/Engine.h"

// Moving and turning scene objects, a step in each frame.
namespace MovementExtensions {

// Straight on by so much at most; it never goes too far.
inline void MoveTowards_NoPhysics(Object& object, Vec3 to, float speed) {
  const Vec3 way = to - object.Position();
  const float length = way.Length();
  object.SetPosition(length <= speed ? to : object.Position() + way * (speed / length));
}
inline void MoveTowardsInterpolate_NoPhysics(Object& object, Vec3 to, float fraction) {
  object.SetPosition(Lerp(object.Position(), to, std::clamp(fraction, 0.f, 1.f)));
}
inline void TeleportForward_NoPhysics(Object& object, float unitsPerSecond) {
  object.SetPosition(object.Position() + object.Forward() * (unitsPerSecond * Engine::Instance().Time.delta));
}

}  // namespace MovementExtensions

namespace RotateExtensions {

// About its own axes: so many degrees on each, times the speed, in a second.
inline void Rotate_DegreesPerSecond(Object& object, Vec3 degrees, float speed = 1) {
  object.SetLocalRotation(object.LocalRotation() * Quaternion::FromAngles(degrees * (speed * Engine::Instance().Time.delta)));
}

}  // namespace RotateExtensions
