#include "engine/graphics/FontFace.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H

#include <cmath>
#include <map>
#include <stdexcept>
#include <unordered_map>

namespace {

struct Library {
  FT_Library handle{};
  Library() {
    if (FT_Init_FreeType(&handle)) throw std::runtime_error("the font library doesn't start");
  }
  ~Library() { FT_Done_FreeType(handle); }
};

std::shared_ptr<Library> TheLibrary() {
  static const auto library = std::make_shared<Library>();
  return library;
}

}  // namespace

struct FontFace::Driver {
  std::shared_ptr<Library> library = TheLibrary();  // outlives its faces
  FT_Face face{};
  std::unordered_map<unsigned, float> advances;

  explicit Driver(const std::filesystem::path& file) {
    if (FT_New_Face(library->handle, file.c_str(), 0, &face)) throw std::runtime_error("no font can be read from " + file.string());
  }
  ~Driver() { FT_Done_Face(face); }

  void SetSize(float pixels) { FT_Set_Char_Size(face, 0, FT_F26Dot6(std::lround(pixels * 64)), 72, 72); }
};

FontFace::FontFace(const std::filesystem::path& file, bool isEmboldened) : driver_(new Driver(file)), isEmboldened_(isEmboldened) {
  static int lastId = 0;
  id_ = ++lastId;
  const FT_Face face = driver_->face;
  const auto* metrics = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
  const float unit = face->units_per_EM ? face->units_per_EM : 1000;
  capHeight_ = metrics && metrics->sCapHeight ? metrics->sCapHeight / unit : 0.7f;
  lineHeight_ = face->height / unit;
}

FontFace::~FontFace() = default;

std::shared_ptr<const FontFace> FontFace::Open(const std::filesystem::path& file, bool isEmboldened) {
  static std::map<std::pair<std::filesystem::path, bool>, std::weak_ptr<const FontFace>> opened;
  auto& known = opened[{file, isEmboldened}];
  auto face = known.lock();
  if (!face) known = face = std::shared_ptr<const FontFace>(new FontFace(file, isEmboldened));
  return face;
}

unsigned FontFace::GlyphOf(char32_t letter) const { return FT_Get_Char_Index(driver_->face, letter); }

unsigned FontFace::GlyphNamed(const std::string& name) const {
  return FT_Get_Name_Index(driver_->face, const_cast<char*>(name.c_str()));
}

float FontFace::Advance(unsigned glyph) const {
  const auto [known, isNew] = driver_->advances.try_emplace(glyph, 0.f);
  if (isNew && !FT_Load_Glyph(driver_->face, glyph, FT_LOAD_NO_SCALE))
    known->second = float(driver_->face->glyph->metrics.horiAdvance) / driver_->face->units_per_EM;
  return known->second;
}

float FontFace::Kerning(unsigned left, unsigned right) const {
  FT_Vector kerning{};
  if (!FT_HAS_KERNING(driver_->face) || FT_Get_Kerning(driver_->face, left, right, FT_KERNING_UNSCALED, &kerning)) return 0;
  return float(kerning.x) / driver_->face->units_per_EM;
}

GlyphPicture FontFace::Draw(unsigned glyph, float pixels, float shift, bool slanted) const {
  driver_->SetSize(pixels);
  const FT_GlyphSlot slot = driver_->face->glyph;
  if (FT_Load_Glyph(driver_->face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};
  if (isEmboldened_) FT_Outline_Embolden(&slot->outline, FT_Pos(pixels * 64 / 28));
  if (slanted) {
    const FT_Matrix slant{0x10000, 0x3333, 0, 0x10000};  // one in five
    FT_Outline_Transform(&slot->outline, &slant);
  }
  FT_Outline_Translate(&slot->outline, FT_Pos(std::lround(shift * 64)), 0);
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) return {};
  const FT_Bitmap& bitmap = slot->bitmap;
  GlyphPicture picture{int(bitmap.width), int(bitmap.rows), slot->bitmap_left, slot->bitmap_top, {}};
  picture.coverage.reserve(std::size_t(picture.width) * std::size_t(picture.height));
  for (int row = 0; row < picture.height; ++row) {
    const std::uint8_t* first = bitmap.buffer + row * bitmap.pitch;
    picture.coverage.insert(picture.coverage.end(), first, first + picture.width);
  }
  return picture;
}
