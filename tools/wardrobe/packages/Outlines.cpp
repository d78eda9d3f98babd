#include "wardrobe/packages/Outlines.h"

#include "wardrobe/packages/Space.h"

namespace {

using Tovani::Ozu::Outline;
using Tovani::Ozu::Rings;

// How far a hem around her hips swings over what is worn below.
float SwingAt(const DressForm& form, float y) { return .036f * SmoothStep(form.waist - y, .5f, 1.2f); }

// Cloth of different widths doesn't swing alike: what stands off leaves more room below, and most around her legs. However closely it
// lies around her hips, a skirt is drawn in farther than the hem above it swings. Below a scarf that hangs down on a coat, her knee needs
// the rest.
float RoomBelow(const DressForm& form, Vec3 place, bool presses) {
  const float off = std::hypot(place.x, place.z - form.Centre(place.y)) - form.Radius(form.AngleOf(place), place.y, 0);
  const float room = std::max(std::clamp(off * Scale * .6f, 0.f, .013f + .05f * SmoothStep(form.crotch - place.y, 0, 3)),
                              SwingAt(form, place.y));
  return presses ? std::min(room, .028f) : room;
}

void Measure(Outline& outline, const DressForm& form, Vec3 place, bool presses) {
  const Outline::Spot spot = Outline::SpotOf(InGame(place));
  const bool isOnArm = spot.limb != &Outline::Trunk;
  Rings& rings = outline.*spot.limb;
  const int row = int(std::floor(spot.row + .5f));
  if (row < 0 || row >= rings.Rows()) return;
  float& least = rings.At(row, int(std::round(spot.side)));
  const float arm = presses ? .044f - .001f * float(row) : 0;  // what hangs down beside it presses no sleeve into it
  least = std::min(least, isOnArm ? std::max(spot.radius, arm) : spot.radius - RoomBelow(form, place, presses));
}

// Only behind: beside her neck hair hangs free, and her shoulders lie below it.
void MeasureNape(Rings& nape, Vec3 place) {
  constexpr int Aside = 8;  // of the 48 sides
  const Outline::Spot spot = Outline::SpotOf(InGame(place), false);
  const int row = int(std::floor(spot.row + .5f)) - Outline::FirstOfNape, side = int(std::round(spot.side));
  if (row < 0 || row >= nape.Rows() || (side > Aside && side < nape.Sides() - Aside)) return;
  nape.At(row, side) = std::min(nape.At(row, side), spot.radius);
}

// Only where hair falls from her head down to her back does it press anything there.
void LeaveNape(Rings& nape) {
  constexpr int Back = 3;
  for (int side = 0; side < nape.Sides(); ++side) {
    if (std::max(nape.At(Back, side), nape.At(nape.Rows() - 1, side)) < Rings::Free) continue;
    for (int row = 0; row < nape.Rows(); ++row) nape.At(row, side) = Rings::Free;
  }
}

// Legs have no common outline: below the fork only what hangs counts.
void Measure(Outline& outline, const DressForm& form, const Piece& piece, bool presses) {
  for (const auto& [a, b, c] : piece.surface.triangles) {
    const auto at = [&](int i) { return piece.surface.points[std::size_t(i)].position; };
    const int steps = std::clamp(int(std::max((at(b) - at(a)).Length(), (at(c) - at(a)).Length()) / .08f), 1, 24);
    for (int i = 0; i <= steps; ++i)
      for (int k = 0; i + k <= steps; ++k) {
        const Vec3 place = at(a) + (at(b) - at(a)) * (float(i) / float(steps)) + (at(c) - at(a)) * (float(k) / float(steps));
        if (piece.hangs || presses || place.y > form.crotch + .1f) Measure(outline, form, place, presses);
        if (presses) MeasureNape(outline.Nape, place);
      }
  }
}

// A front that lies open is as narrow as its edges. What surrounds less than a third of her holds nothing together.
void CloseRow(Rings& rings, int row) {
  std::vector<int> sides;
  for (int side = 0; side < rings.Sides(); ++side)
    if (rings.At(row, side) < Rings::Free) sides.push_back(side);
  if (int(sides.size()) * 3 < rings.Sides()) {
    for (const int side : sides) rings.At(row, side) = Rings::Free;
    return;
  }
  for (std::size_t i = 0; i < sides.size(); ++i) {
    const int from = sides[i], gap = (sides[(i + 1) % sides.size()] - from + rings.Sides()) % rings.Sides();
    if (gap > rings.Sides() / 3) continue;
    const float start = rings.At(row, from), end = rings.At(row, from + gap);
    for (int k = 1; k < gap; ++k) rings.At(row, from + k) = std::lerp(start, end, float(k) / float(gap));
  }
}

// Shorts and swimwear are seen in the slit of a skirt that hides no skin, and must not sink into it.
void KeepOutOfHer(Rings& trunk, const DressForm& form) {
  for (int row = 0; row < trunk.Rows(); ++row)
    for (int side = 0; side < trunk.Sides(); ++side) {
      const Vec3 place = FromGame(Outline::PlaceOnTrunk(float(row), float(side), .1f));
      const float tucked = SmoothStep(form.waist - place.y, 1.7f, 1);  // there a shirt must stay below the edge
      if (trunk.At(row, side) < Rings::Free)
        trunk.At(row, side) += SwingAt(form, place.y) * SmoothStep(place.y - form.crotch + 2, 0, .5f) * (1 - tucked);
    }
}

// Beyond its edges the cloth below springs out again. "down": the next row toward the hem.
void SpringOut(Rings& rings, int down) {
  constexpr float Slope = .8f;
  const Rings measured = rings;
  const auto isRow = [&](int row) { return row >= 0 && row < rings.Rows(); };
  for (int row = 0; row < rings.Rows(); ++row)  // not before it has left the hem, however she stands
    for (int back = 1; back <= 3 && isRow(row - down * back); ++back)
      for (int side = 0; side < rings.Sides(); ++side)
        rings.At(row, side) = std::min(rings.At(row, side), measured.At(row - down * back, side));
  const Rings cloth = rings;
  const auto spring = [&](int row, int side, int nextRow, int nextSide, float way) {
    if (!isRow(nextRow) || cloth.At(row, side) < Rings::Free) return;
    float& radius = rings.At(row, side);
    radius = std::min(radius, rings.At(nextRow, nextSide) + way * Slope);
  };
  for (int round = 0; round < 24; ++round)
    for (int row = 0; row < rings.Rows(); ++row)
      for (int side = 0; side < rings.Sides(); ++side) {
        spring(row, side, row + 1, side, Outline::RowHeight), spring(row, side, row - 1, side, Outline::RowHeight);
        spring(row, side, row, side - 1, .02f), spring(row, side, row, side + 1, .02f);
      }
}

// A shirt that is tucked in comes out above the edge, not through it.
void HoldAtWaist(Rings& trunk, const Rings& cloth, const DressForm& form) {
  for (int row = 1; row < trunk.Rows(); ++row)
    for (int side = 0; side < trunk.Sides(); ++side)
      if (FromGame(Outline::PlaceOnTrunk(float(row), float(side), .1f)).y < form.waist + .4f && cloth.At(row, side) == Rings::Free)
        trunk.At(row, side) = std::min(trunk.At(row, side), cloth.At(row - 1, side));
}

// What is worn below stays as narrow as the cloth a little farther up. Above her waist that would press her breast flat, and an open
// front shows it.
void LeaveHerBreast(Rings& trunk, const Rings& cloth, const DressForm& form) {
  for (int row = 0; row < trunk.Rows(); ++row)
    for (int side = 0; side < trunk.Sides(); ++side)
      if (FromGame(Outline::PlaceOnTrunk(float(row), float(side), .1f)).y > form.waist + .5f && cloth.At(row, side) < Rings::Free)
        trunk.At(row, side) = cloth.At(row, side);
}

// Nothing is pressed into her where it can be seen: below clear plastic or a cape, and on her chest beside a shawl.
void LeaveHerShape(Rings& trunk, const Rings& cloth, const DressForm& form, bool isHidden) {
  for (int row = 0; row < trunk.Rows(); ++row)
    for (int side = 0; side < trunk.Sides(); ++side) {
      const Vec3 place = FromGame(Outline::PlaceOnTrunk(float(row), float(side), .1f));
      const float lies = cloth.At(row, side), off = lies < Rings::Free ? .1f : .3f,  // beside it she may wear a sash over a blouse
                  close = form.Radius(form.AngleOf(place), place.y, off) * Scale;
      const bool isChest = place.y > form.bust;
      if (lies < Rings::Free ? isHidden : !isChest) continue;
      trunk.At(row, side) = std::max(trunk.At(row, side), isChest ? close : std::min(lies, close));
    }
}

// Where one sees a dent below a hem: at her hips. Behind her, what is worn below would come through without it.
float ShowsDents(const DressForm& form, Vec3 place) {
  return SmoothStep(form.waist - place.y, 1.2f, 1.6f) * SmoothStep(place.y - form.crotch, -1.5f, -.5f) *
         SmoothStep(std::cos(form.AngleOf(place)), -.05f, .1f);
}

// Below a hem she needs her room, and farther down her legs theirs to walk, however narrow the cloth above is.
void LeaveRoom(Rings& trunk, const Rings& cloth, const DressForm& form) {
  for (int side = 0; side < trunk.Sides(); ++side)
    for (int row = trunk.Rows() - 1, below = 0; row >= 0; --row) {
      below = cloth.At(row, side) < Rings::Free ? 0 : below + 1;
      const Vec3 place = FromGame(Outline::PlaceOnTrunk(float(row), float(side), .1f));
      const float dents = ShowsDents(form, place);  // there her room begins in the last row of the cloth
      if (below == 0 && (dents == 0 || cloth.At(row - 1, side) < Rings::Free)) continue;
      const float own = .02f + .23f * SmoothStep(float(below), Lerp(1, -.5f, dents), Lerp(5, 3, dents)) - (below == 0 ? 1 - dents : 0),
                  soon = SmoothStep(form.crotch - place.y, 1, 3),  // a long coat gives way to her calf, too
                  walk = std::clamp((form.crotch + .6f - place.y) * .4f, 0.f, .8f) *
                         SmoothStep(float(below), Lerp(3, 0, soon), Lerp(8, 1, soon));
      trunk.At(row, side) = std::max(trunk.At(row, side), form.Radius(form.AngleOf(place), place.y, own + walk) * Scale);
    }
}

// What is worn there is drawn in no farther.
void Leave(Rings& rings, int row, int side, float radius) {
  for (float* around : {&rings.At(row, side), &rings.At(row, side + 1), &rings.At(row + 1, side), &rings.At(row + 1, side + 1)})
    *around = std::max(*around, radius);
}

// Stockings and boots lie on her legs. They are seen below a narrow hem, which rises when she moves, most at her sides, and in the slit of
// a skirt that hides no skin, and must not sink in.
void LeaveHerLegs(Rings& trunk, const Rings& cloth, const DressForm& form, bool isHidden) {
  constexpr float Boots = .006f, Stockings = .0035f;
  for (const Point& point : form.Suit().points) {
    const Outline::Spot spot = Outline::SpotOf(InGame(point.position));
    const int row = int(std::floor(spot.row)), side = int(spot.side);
    if (point.position.y > form.crotch || spot.limb != &Outline::Trunk || row < 0) continue;
    const float rises = 2 * SmoothStep(std::abs(std::sin(form.AngleOf(point.position))), .7f, .95f);
    const auto isBelow = [&](float above) {
      return isHidden && cloth.At(std::max(int(spot.row - .5f - above), 0), side) < Rings::Free;
    };
    if (!isBelow(rises)) Leave(trunk, row, side, spot.radius + (isBelow(0) ? Stockings : Boots));
  }
}

// When she raises her head, hair that lies around her neck comes closer to it. A ponytail hangs free.
float Swing(const Rings& hair, int row) {
  constexpr int Aside = 5;
  const bool isAround = std::max(hair.At(row, Aside), hair.At(row, -Aside)) < Rings::Free;
  return isAround ? .01f * SmoothStep(float(row), 4, 7) : 0;
}

void ComeCloser(Rings& nape, const Rings& hair) {
  for (int row = 0; row < nape.Rows(); ++row)
    for (int side = 0; side < nape.Sides(); ++side)
      if (nape.At(row, side) < Rings::Free) nape.At(row, side) -= Swing(hair, row);
}

// Hair falls over hoods and collars, not through what lies on her back.
void LeaveHerBack(Rings& nape, const Rings& hair, const DressForm& form) {
  constexpr float Thick = .012f;
  for (const Point& point : form.Suit().points) {
    const Outline::Spot spot = Outline::SpotOf(InGame(point.position), false);
    const int row = int(std::floor(spot.row)) - Outline::FirstOfNape;
    if (row >= 0 && row + 1 < nape.Rows()) Leave(nape, row, int(spot.side), spot.radius + Thick - Swing(hair, row));
  }
}

// Below hair that falls over a shawl, a coat needs to be closer to her than the shawl, which presses nothing there by itself.
void TakeRoom(Rings& nape, const Rings& cloth) {
  constexpr float Wide = Rings::Free - .01f;
  std::ranges::transform(nape.Radii(), cloth.Radii(), nape.Radii().begin(),
                         [=](float radius, float lies) { return lies < Rings::Free ? std::min(radius, Wide) : radius; });
}

}  // namespace

Outline OutlineOf(const Garment& garment, const DressForm& form) {
  Outline outline;
  if (!garment.carriedBy.empty() || garment.isOnSkin) return outline;
  for (const Piece& piece : garment.pieces) Measure(outline, form, piece, garment.presses);
  const Rings nape = outline.Nape;
  LeaveNape(outline.Nape);
  ComeCloser(outline.Nape, nape);
  for (const auto limb : Outline::Limbs)
    for (int row = 0; !garment.presses && row < (outline.*limb).Rows(); ++row) CloseRow(outline.*limb, row);
  const bool hasSleeves = std::ranges::any_of(outline.LeftArm.Radii(), [](float radius) { return radius < Rings::Free; });
  const bool isHidden = garment.covers && !garment.isOpen;
  if (!isHidden && !hasSleeves && std::ranges::any_of(garment.pieces, &Piece::hangs)) KeepOutOfHer(outline.Trunk, form);
  const Rings cloth = outline.Trunk;
  SpringOut(outline.Trunk, -1), SpringOut(outline.LeftArm, 1), SpringOut(outline.RightArm, 1), SpringOut(outline.Nape, -1);
  LeaveHerBreast(outline.Trunk, cloth, form);
  LeaveHerShape(outline.Trunk, cloth, form, isHidden);
  LeaveRoom(outline.Trunk, cloth, form);
  HoldAtWaist(outline.Trunk, cloth, form);
  LeaveHerLegs(outline.Trunk, cloth, form, isHidden);
  LeaveHerBack(outline.Nape, nape, form);
  if (garment.covers) TakeRoom(outline.Nape, nape);
  return Outline::Read(outline.Text());  // as exactly as the game knows it
}
