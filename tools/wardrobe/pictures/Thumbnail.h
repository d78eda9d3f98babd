#pragma once
#include "wardrobe/House.h"
#include "wardrobe/studio/Studio.h"

constexpr int ThumbnailSize = 320;

// Looks at things from a direction, so that they fill that much of a square.
Camera Filling(const std::vector<Shown>& things, Vec3 toward, float share = .92f);

// A product alone, as if an invisible woman wore it.
Picture ThumbnailOf(const House& house, const Order& order);
