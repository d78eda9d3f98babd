#include "wardrobe/paint/Lettering.h"

#include <mutex>
#include <ranges>

#include "base/Require.h"
#include "engine/files/Content.h"
#include "engine/graphics/FontFace.h"

namespace {

std::mutex fonts;  // letters are drawn by one at a time

void Lay(Canvas& canvas, const GlyphPicture& letter, Vec2 base, Color colour) {
  Picture picture(letter.width, letter.height);
  const auto part = [](float v) { return std::uint8_t(v * 255 + .5f); };
  for (int y = 0; y < letter.height; ++y)
    for (int x = 0; x < letter.width; ++x) {
      const std::uint8_t cover = letter.coverage[std::size_t((letter.height - 1 - y) * letter.width + x)];
      std::ranges::copy(std::array{part(colour.r), part(colour.g), part(colour.b), cover}, picture.At(x, y));
    }
  canvas.Lay(picture, int(std::floor(base.x)) + letter.left, int(std::floor(base.y)) + letter.top - letter.height);
}

float WidthOf(const FontFace& font, std::string_view line, const Lettering& lettering) {
  float width = -lettering.spacing;
  for (const char letter : line) width += font.Advance(font.GlyphOf(char32_t(letter))) * lettering.size + lettering.spacing;
  return width;
}

}  // namespace

void Write(Canvas& canvas, std::string_view text, Lettering lettering, Color colour) {
  constexpr float Margin = .06f;
  const std::lock_guard lock(fonts);
  const auto font = FontFace::Open(FontFile(lettering.font));
  std::vector<std::string_view> lines;
  for (const auto line : std::views::split(text, '\n')) lines.emplace_back(line.begin(), line.end());
  const Area& area = canvas.Where();
  float widest = 0;
  for (const std::string_view line : lines) widest = std::max(widest, WidthOf(*font, line, lettering));
  const float fits = std::min(1.f, float(area.width) * (1 - 2 * Margin) / widest);
  lettering.size *= fits, lettering.spacing *= fits;
  const float step = lettering.size * 1.08f;
  float base = (float(area.height) + step * float(lines.size() - 1) - font->CapHeight() * lettering.size) / 2;
  for (const std::string_view line : lines) {
    float x = lettering.isLeft ? 2 : (float(area.width) - WidthOf(*font, line, lettering)) / 2;
    for (const char letter : line) {
      const unsigned glyph = font->GlyphOf(char32_t(letter));
      Lay(canvas, font->Draw(glyph, lettering.size, x - std::floor(x), lettering.isSlanted), {x, base}, colour);
      x += font->Advance(glyph) * lettering.size + lettering.spacing;
    }
    base -= step;
  }
}

void WriteSign(Canvas& canvas, const std::string& name, Vec2 middle, float size, Color colour) {
  const std::lock_guard lock(fonts);
  const auto font = FontFace::Open(FontFile("materialdesignicons-webfont.ttf"));
  const unsigned glyph = font->GlyphNamed(name);
  Require(glyph != 0, "the icon font has this sign");
  Lay(canvas, font->Draw(glyph, size), {middle.x - size / 2, middle.y - size * 3 / 8}, colour);
}
