#include "wardrobe/packages/Skin.h"

#include <numeric>

#include "wardrobe/cloth/Fabric.h"
#include "wardrobe/geometry/Corners.h"

Skin::Skin(const DressForm& form) {
  const Figure& figure = form.Wearer();
  const Subdivision& rounder = figure.Rounder();
  const std::vector<Vec3> coarse = figure.Skin();
  const auto& data = figure.Data();
  quads = rounder.Quads();
  places = rounder.Of(coarse);
  neutral = rounder.Of(std::vector<Vec3>(data.base.begin(), data.base.begin() + HumanData::SkinPoints));
  weights = rounder.Of(std::vector<Weights>(data.weights.begin(), data.weights.begin() + HumanData::SkinPoints));
  const std::vector<Triangle> triangles = Triangulated(quads);
  normals = SmoothNormals(places, triangles);
  near.resize(coarse.size());
  std::iota(near.begin(), near.end(), 1);
  const Nearest search(coarse);
  for (std::size_t i = coarse.size(); i < places.size(); ++i) near.push_back(search.To(places[i]).point + 1);

  Model model{{}, triangles};
  for (std::size_t i = 0; i < places.size(); ++i) model.corners.push_back({.position = places[i], .normal = normals[i]});
  Sky({}, {}).Shade(model);
  for (const Corner& corner : model.corners) hidden.push_back(corner.hidden);
}

Corner Skin::CornerOf(int point) const {
  const std::size_t i = std::size_t(point);
  return {.position = places[i], .normal = normals[i], .near = near[i], .hidden = hidden[i], .sheen = Sheen::Skin};
}
