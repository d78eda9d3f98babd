#pragma once
#include "engine/data/Math.h"

// From the figure's decimetres to the game's space: she is 1.66 tall, stands on the floor and looks along -z. Mirroring turns
// triangles over.
constexpr float Scale = .086f, Rise = 8.87f;
constexpr float HeadScale = .93f;  // the game makes her head smaller; what hangs on it is stored as if it were larger

constexpr Vec3 InGame(Vec3 place) { return Vec3(place.x, place.y + Rise, -place.z) * Scale; }
constexpr Vec3 FromGame(Vec3 place) { return Vec3(place.x, place.y, -place.z) / Scale - Vec3(0, Rise, 0); }
constexpr Vec3 InGameDirection(Vec3 direction) { return {direction.x, direction.y, -direction.z}; }
