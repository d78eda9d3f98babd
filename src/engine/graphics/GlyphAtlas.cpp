#include "engine/graphics/GlyphAtlas.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/FontFace.h"

namespace {

constexpr int Gap = 1;
constexpr std::size_t MostPages = 4;

std::uint64_t KeyOf(const FontFace& face, unsigned glyph, float pixels, int shift, bool slanted) {
  const auto size = std::uint64_t(std::lround(pixels * 64));
  return std::uint64_t(face.Id()) << 48 | std::uint64_t(glyph & 0xFFFFF) << 28 | size << 3 | std::uint64_t(shift) << 1 | slanted;
}

void Copy(const GlyphPicture& letter, GlyphAtlas::Page& page) {
  for (int row = 0; row < letter.height; ++row)
    std::copy_n(&letter.coverage[std::size_t(row) * std::size_t(letter.width)], letter.width,
                &page.pixels[std::size_t(page.y + row) * GlyphAtlas::PageSize + std::size_t(page.x)]);
  page.firstChanged = std::min(page.firstChanged, page.y);
  page.lastChanged = std::max(page.lastChanged, page.y + letter.height);
}

}  // namespace

const GlyphAtlas::Spot& GlyphAtlas::Find(const FontFace& face, unsigned glyph, float pixels, int shift, bool slanted) {
  const auto [known, isNew] = spots_.try_emplace(KeyOf(face, glyph, pixels, shift, slanted));
  Spot& spot = known->second;
  if (!isNew) return spot;
  const GlyphPicture letter = face.Draw(glyph, pixels, float(shift) / 4, slanted);
  if (letter.width == 0 || letter.height == 0 || std::max(letter.width, letter.height) > PageSize) return spot;
  Page& page = PageFor(letter.width, letter.height);
  Copy(letter, page);
  const auto part = [](int pixel) { return float(pixel) / PageSize; };
  spot = {int(&page - pages_.data()), {part(page.x), part(page.y), part(letter.width), part(letter.height)},
          letter.width, letter.height, letter.left, letter.top};
  page.x += letter.width + Gap;
  return spot;
}

GlyphAtlas::Page& GlyphAtlas::PageFor(int width, int height) {
  if (!pages_.empty()) {
    Page& page = pages_.back();
    if (page.x + width > PageSize) {
      page.y += page.rowHeight + Gap;
      page.x = page.rowHeight = 0;
    }
    page.rowHeight = std::max(page.rowHeight, height);
    if (page.y + page.rowHeight <= PageSize) return page;
  }
  Page& page = pages_.emplace_back();
  page.pixels.resize(std::size_t(PageSize) * PageSize);
  page.rowHeight = height;
  return page;
}

void GlyphAtlas::ForgetWhenLarge() {
  if (pages_.size() <= MostPages) return;
  pages_.clear();
  spots_.clear();
}
