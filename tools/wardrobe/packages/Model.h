#pragma once
#include "engine/data/Mesh.h"
#include "wardrobe/geometry/Surface.h"

// A finished mesh: what a package holds, still in decimetres. It is what is drawn, too.
struct Corner {
  Vec3 position, normal;
  Vec2 uv;             // in repeats of the picture
  BoneWeight bones;    // of the rig
  int near = 0;        // the nearest point of the figure, from 1 on; 0: never hidden by clothes
  float hidden = 0;    // how much of the sky it can't see
  float sheen = 0;
  bool isKept = false;  // however coarse the mesh becomes
  bool isStarched = false;  // never drawn in by clothes
};

struct Model {
  std::vector<Corner> corners;
  std::vector<Triangle> triangles;

  void Compact();  // without corners that no triangle uses, and in an order that packs well
};
