#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

// A letter as the atlas takes it up: how much of each pixel it covers, the top row first.
struct GlyphPicture {
  int width = 0, height = 0;
  int left = 0, top = 0;  // of its upper left corner, from the point on the baseline; up is positive
  std::vector<std::uint8_t> coverage;
};

// One font file. Lengths are for the size 1. Only the main thread measures and draws letters.
class FontFace {
 public:
  // Opened once and then shared. Throws std::runtime_error when the file is missing or is no font.
  static std::shared_ptr<const FontFace> Open(const std::filesystem::path& file, bool isEmboldened = false);
  ~FontFace();

  unsigned GlyphOf(char32_t letter) const;  // 0 for none
  unsigned GlyphNamed(const std::string& name) const;  // as the font file calls it
  float Advance(unsigned glyph) const;
  float Kerning(unsigned left, unsigned right) const;
  float CapHeight() const { return capHeight_; }
  float LineHeight() const { return lineHeight_; }

  // The shift moves the letter right by a part of a pixel.
  GlyphPicture Draw(unsigned glyph, float pixels, float shift = 0, bool slanted = false) const;

  int Id() const { return id_; }  // never used again in a run

 private:
  struct Driver;
  FontFace(const std::filesystem::path& file, bool isEmboldened);
  std::unique_ptr<Driver> driver_;
  float capHeight_ = 0, lineHeight_ = 0;
  bool isEmboldened_;
  int id_;
};
