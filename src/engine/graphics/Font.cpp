#include "engine/graphics/Font.h"

#include "base/Require.h"
#include "engine/graphics/FontFace.h"

std::shared_ptr<const Font> Font::Load(std::string name, const std::vector<FontSource>& sources) {
  Require(!sources.empty(), "a font has a file");
  auto font = std::make_shared<Font>();
  font->name_ = std::move(name);
  for (const FontSource& source : sources) font->faces_.push_back(FontFace::Open(source.file, source.isEmboldened));
  return font;
}

Font::Letter Font::Find(char32_t letter) const {
  for (const auto& face : faces_)
    if (const unsigned glyph = face->GlyphOf(letter)) return {face.get(), glyph, face->Advance(glyph)};
  const FontFace& first = *faces_.front();
  return {&first, 0, first.Advance(0)};
}

// Capitals stand in the middle of a line, whatever the font file says: only so do captions sit well in buttons.
float Font::Ascent() const { return (LineHeight() + faces_.front()->CapHeight()) / 2; }
float Font::LineHeight() const { return faces_.front()->LineHeight(); }
