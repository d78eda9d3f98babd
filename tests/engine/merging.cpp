#include "engine/data/Merging.h"

#include <gtest/gtest.h>

#include <numbers>
#include <set>

#include "engine/data/Mesh.h"

namespace {

struct Cloth {
  std::vector<Vec3> places;
  std::vector<int> corners;
};

// Rows of squares, each of two triangles, laid by a function of the column and the row.
template <class Lay>
Cloth Woven(int columns, int rows, Lay lay) {
  Cloth cloth;
  for (int row = 0; row <= rows; ++row)
    for (int column = 0; column <= columns; ++column) {
      cloth.places.push_back(lay(column, row));
      if (row == rows || column == columns) continue;
      const int at = row * (columns + 1) + column, above = at + columns + 1;
      cloth.corners.insert(cloth.corners.end(), {at, above, at + 1, at + 1, above, above + 1});
    }
  return cloth;
}

// A swimming ring of a metre across, with seams along it and around it.
constexpr float Middle = 0.4f, Thick = 0.1f;
Cloth SwimmingRing() {
  constexpr float Turn = 2 * std::numbers::pi_v<float>;
  return Woven(80, 40, [&](int column, int row) {
    const float along = Turn * float(column % 80) / 80, around = Turn * float(row % 40) / 40, out = Middle + Thick * std::cos(around);
    return Vec3(out * std::cos(along), Thick * std::sin(around), out * std::sin(along));
  });
}

// Sides that have no triangle on the other side, by the places of their ends. None has two on one side.
std::set<std::pair<int, int>> Rim(const Cloth& cloth, const std::vector<int>& corners) {
  const auto place = [&](int corner) {
    return int(std::ranges::find(cloth.places, cloth.places[std::size_t(corner)]) - cloth.places.begin());
  };
  std::set<std::pair<int, int>> sides, rim;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const int a = place(corners[i]), b = place(corners[i / 3 * 3 + (i + 1) % 3]);
    EXPECT_TRUE(sides.insert({a, b}).second) << "triangles lie on one another";
    if (!rim.erase({b, a})) rim.insert({a, b});
  }
  return rim;
}

TEST(Merging, LeavesFewerTrianglesTheFartherAwayItIs) {
  const Cloth ring = SwimmingRing();
  const Merging merging(ring.places, ring.corners, {}, {});
  std::size_t before = ring.corners.size();
  for (int level = 1; level < 5; ++level) {
    const std::vector<int> coarser = merging.Coarser(ring.corners, level, ring.places);
    EXPECT_LT(coarser.size(), before) << level;
    EXPECT_TRUE(Rim(ring, coarser).empty()) << "a seam is open at level " << level;
    for (std::size_t i = 0; i < coarser.size(); i += 3) {
      Vec3 at;
      for (std::size_t k = i; k < i + 3; ++k) at += ring.places[std::size_t(coarser[k])] / 3;
      EXPECT_NEAR(std::hypot(std::hypot(at.x, at.z) - Middle, at.y), Thick, 2 * Merging::OffAt(level) + 0.001f) << level;
    }
    before = coarser.size();
  }
  EXPECT_LT(before, ring.corners.size() / 2);
}

TEST(Merging, KeepsTheRimAlsoOfAPart) {
  const Cloth sheet = Woven(20, 20, [](int column, int row) { return Vec3(float(column), float(row)) / 20; });
  const Merging merging(sheet.places, sheet.corners, {}, {});
  const std::vector<int> half(sheet.corners.begin(), sheet.corners.begin() + std::ptrdiff_t(sheet.corners.size() / 2));
  for (const auto& shown : {sheet.corners, half}) {
    const std::vector<int> coarser = merging.Coarser(shown, 1, sheet.places);
    EXPECT_LT(coarser.size(), shown.size() / 2);
    EXPECT_EQ(Rim(sheet, coarser), Rim(sheet, shown));
  }
}

TEST(Merging, LeavesThinThingsAndPleatsWhole) {
  for (const int pleat : {1, 4}) {  // so many columns lie on one another; so do the first three rows
    const Cloth hose = Woven(20, 6, [&](int column, int row) {
      const float around = std::numbers::pi_v<float> / 2 * float(std::max(row, 2) % 4);
      return Vec3(std::cos(around), std::sin(around), float(column / pleat)) / 100;
    });
    const Merging merging(hose.places, hose.corners, {}, {});
    for (int level = 1; level < Merging::Levels; ++level)
      EXPECT_EQ(Rim(hose, merging.Coarser(hose.corners, level, hose.places)).size(), 8u) << pleat << " at level " << level;
  }
}

TEST(Merging, KeepsWhatHasBeenBentSince) {
  Cloth sheet = Woven(20, 20, [](int column, int row) { return Vec3(float(column), float(row)) / 20; });
  const Merging merging(sheet.places, sheet.corners, {}, {});
  for (Vec3& place : sheet.places) place.z = place.x * place.x + place.y;
  EXPECT_EQ(merging.Coarser(sheet.corners, 1, sheet.places), sheet.corners);
}

// Where one point stays and its neighbours go, a triangle could lie upside down, and one would see through the cloth.
TEST(Merging, TurnsNothingOverBesideADent) {
  Cloth sheet = Woven(40, 40, [](int column, int row) { return Vec3(float(column), float(row)) / 40; });
  const Merging merging(sheet.places, sheet.corners, {}, {});
  for (std::size_t i = 0; i < sheet.places.size(); i += 7) sheet.places[i].z = .01f;
  for (int level = 1; level < Merging::Levels; ++level) {
    const std::vector<int> left = merging.Coarser(sheet.corners, level, sheet.places);
    const auto at = [&](std::size_t corner) { return sheet.places[std::size_t(left[corner])]; };
    for (std::size_t i = 0; i < left.size(); i += 3) EXPECT_LT(Cross(at(i + 1) - at(i), at(i + 2) - at(i)).z, 0) << "level " << level;
  }
}

TEST(Merging, LeavesJointsAlone) {
  const Cloth sleeve = Woven(20, 20, [](int column, int row) { return Vec3(float(column), float(row)) / 20; });
  std::vector<BoneWeight> weights(sleeve.places.size());
  for (std::size_t i = 0; i < weights.size(); ++i) weights[i] = {{int(i)}, {1}};  // each vertex moves by itself
  const auto farAway = [&] {
    return Merging(sleeve.places, sleeve.corners, {}, weights).Coarser(sleeve.corners, Merging::Levels - 1, sleeve.places);
  };
  EXPECT_EQ(farAway(), sleeve.corners);
  weights.resize(1);
  EXPECT_LT(farAway().size(), sleeve.corners.size()) << "weights of a damaged mesh don't count";
}

}  // namespace
