#pragma once
#include "wardrobe/geometry/Surface.h"

constexpr float Unseen = .006f;  // half a millimetre

// Makes a mesh coarser by drawing points into a neighbour, so that those that stay keep all that belongs to them. Ends at `most`
// triangles, or when the surface would move by more than `off`; it doesn't anywhere before that is needed. Rims shrink along themselves;
// points that lie in one place, as at a seam of the UVs, stay, and so does whatever `keep` marks.
std::vector<Triangle> Thinned(const std::vector<Vec3>& places, const std::vector<Triangle>& triangles, std::size_t most,
                              const std::vector<bool>& keep = {}, float off = Unseen);

// An order in which neighbours stand close together, since such files pack better: the old number of each new point.
std::vector<int> PackingOrder(const std::vector<Triangle>& triangles, std::size_t pointCount);
