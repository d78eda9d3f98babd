#pragma once
#include "wardrobe/cloth/Cutting.h"

// A length of cloth that is wrapped, thrown over a shoulder or tied, and lies on whatever is there. It goes through a few lines,
// each drawn from its upper edge to the lower one; folds run along it.
struct Drape {
  std::vector<Path> through;
  float lift = .05f;  // from what it lies on
  int folds = 5;
  std::function<float(float along)> depth = [](float) { return .06f; };  // of the folds, by the way along it from 0 to 1
  int rows = 60, columns = 26;
  int smooth = 8;             // rounds of drawing taut
  float border = 0, end = 0;  // how wide it is along the edges, and across its end
  bool hasTwoEnds = false;    // that can be seen; otherwise it begins below something
  float tucked = 0;           // so far along it the upper edge can't be seen
};

// UVs of the cloth are those that it has when it lies flat. Those of the border run from 0 at the edge to 1 where it ends, and
// along the edge in the same measure.
struct DrapedCloth {
  Surface whole, inner, border;  // the last two are the whole once more
  Nearest places;
  std::vector<float> margins;  // how far each of them is from the nearest edge

  // Positive for skin that it covers, so close below it and well inside of its edges.
  float Hides(Vec3 skin, float reach, float margin = .3f) const {
    const auto [point, distance] = places.To(skin);
    return std::min(reach - distance, margins[std::size_t(point)] - margin);
  }
};
DrapedCloth Draped(const Mould& mould, const Drape& drape);
