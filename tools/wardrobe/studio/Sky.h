#pragma once
#include "wardrobe/studio/DepthMap.h"

// Says how much of the sky each corner of a garment can't see: the soft shadows below collars and between folds.
class Sky {
 public:
  Sky(const std::vector<Vec3>& body, const std::vector<Triangle>& triangles);
  void Shade(Model& model) const;

 private:
  std::vector<DepthMap> maps_;  // of the body alone, from all sides
};
