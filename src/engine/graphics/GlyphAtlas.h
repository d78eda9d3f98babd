#pragma once
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/data/Math.h"

class FontFace;

// Keeps every letter that was drawn lately, at the size it was drawn, on a few large pages.
class GlyphAtlas {
 public:
  static constexpr int PageSize = 2048;

  struct Spot {
    int page = 0;
    Rect part;            // of the page, in fractions; v runs down
    int width = 0, height = 0, left = 0, top = 0;  // in pixels, from the point on the baseline
  };
  // The shift is in quarters of a pixel to the right.
  const Spot& Find(const FontFace& face, unsigned glyph, float pixels, int shift, bool slanted);

  struct Page {
    std::vector<std::uint8_t> pixels;
    int firstChanged = 0, lastChanged = PageSize;  // rows that the driver hasn't seen yet; none when first >= last
    int x = 0, y = 0, rowHeight = 0;               // where the next letter goes
  };
  std::vector<Page>& Pages() { return pages_; }

  void ForgetWhenLarge();  // between two frames: whatever is still in use comes back by itself

 private:
  Page& PageFor(int width, int height);

  std::vector<Page> pages_;
  std::unordered_map<std::uint64_t, Spot> spots_;
};
