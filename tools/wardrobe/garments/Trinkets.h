#pragma once
#include "wardrobe/cloth/Ground.h"

// Small things that are sewn or pinned to cloth.
Surface Bow(const Ground::Spot& spot, float size, float tails);          // two loops, a knot and two ends
Surface Tassel(const Ground::Spot& spot, float length, float radius);
Surface Wing(const Ground::Spot& spot, float side, float length);         // hangs from there, to her left for 1
Surface Star(const Ground::Spot& spot, float radius, int points);        // flat, with that many points
Surface Disc(const Ground::Spot& spot, float radius, float height);      // a dome
// A picture on cloth, `size` wide and high: its UVs run from 0 to 1.
Surface Decal(const Ground& ground, Vec2 middle, Vec2 size, int fine = 8);
