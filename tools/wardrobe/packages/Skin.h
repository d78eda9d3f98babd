#pragma once
#include "wardrobe/packages/Rig.h"
#include "wardrobe/studio/Sky.h"

// Her skin as it is drawn: rounder than the figure's mesh, once for body and head, so that both agree where they meet.
struct Skin {
  explicit Skin(const DressForm& form);

  std::vector<Vec3> neutral;  // on the mesh before any shape: places of the painted face are given there
  std::vector<Vec3> places, normals;
  std::vector<Weights> weights;
  std::vector<int> near;      // the figure's point, from 1 on
  std::vector<float> hidden;
  std::vector<Quad> quads;

  Corner CornerOf(int point) const;  // without UVs and bones
};

// The points of the figure that a product covers, and three more: whether it dresses breast and hips, and whether an afro gives way.
constexpr int SlipTop = HumanData::SkinPoints + 1, SlipPants = SlipTop + 1, Cloud = SlipPants + 1;
using Covered = std::vector<bool>;  // by number, from 1 on
