#include "engine/graphics/PathPicture.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <charconv>
#include <cmath>
#include <stdexcept>
#include <string>

#include "engine/data/Math.h"

namespace {

constexpr float Grid = 24;

class PathReader {
 public:
  PathReader(std::string_view path, int pixels) : rest_(path), scale_(float(pixels) / Grid) {}

  void Read() {
    char command = 0;
    while (SkipSpace(), !rest_.empty()) {
      if (std::isalpha(static_cast<unsigned char>(rest_[0]))) {
        command = rest_[0];
        rest_.remove_prefix(1);
      }
      Follow(command);
      if (command == 'M') command = 'L';
      if (command == 'm') command = 'l';
    }
    EndContour();
  }

  std::vector<FT_Vector> points;
  std::vector<char> tags;
  std::vector<short> ends;

 private:
  void Follow(char command) {
    isRelative_ = std::islower(static_cast<unsigned char>(command));
    switch (std::toupper(static_cast<unsigned char>(command))) {
      case 'M': EndContour(); Add(start_ = TakePoint(), FT_CURVE_TAG_ON); break;
      case 'L': Add(TakePoint(), FT_CURVE_TAG_ON); break;
      case 'H': Add({TakeNumber() + (isRelative_ ? at_.x : 0), at_.y}, FT_CURVE_TAG_ON); break;
      case 'V': Add({at_.x, TakeNumber() + (isRelative_ ? at_.y : 0)}, FT_CURVE_TAG_ON); break;
      case 'C': Curve(2, FT_CURVE_TAG_CUBIC); break;
      case 'Q': Curve(1, FT_CURVE_TAG_CONIC); break;
      case 'Z': EndContour(); at_ = start_; break;
      default: throw std::runtime_error("an outline can't be read from \"" + std::string(rest_.substr(0, 20)) + "\" on");
    }
  }

  void Curve(int controls, char tag) {
    Vec2 places[3];
    for (int i = 0; i <= controls; ++i) places[i] = TakePoint();  // all measured from where the curve begins
    for (int i = 0; i < controls; ++i) Add(places[i], tag);
    Add(places[controls], FT_CURVE_TAG_ON);
  }

  void Add(Vec2 place, char tag) {
    at_ = place;
    points.push_back({FT_Pos(std::lround(place.x * scale_ * 64)), FT_Pos(std::lround((Grid - place.y) * scale_ * 64))});
    tags.push_back(tag);
  }

  void EndContour() {
    if (!points.empty() && (ends.empty() || ends.back() != short(points.size() - 1))) ends.push_back(short(points.size() - 1));
  }

  Vec2 TakePoint() {
    const float x = TakeNumber(), y = TakeNumber();
    return isRelative_ ? at_ + Vec2{x, y} : Vec2{x, y};
  }

  float TakeNumber() {
    SkipSpace();
    float number = 0;
    const auto [end, error] = std::from_chars(rest_.data(), rest_.data() + rest_.size(), number);
    if (error != std::errc()) throw std::runtime_error("an outline lacks a number at \"" + std::string(rest_.substr(0, 20)) + "\"");
    rest_.remove_prefix(std::size_t(end - rest_.data()));
    return number;
  }

  void SkipSpace() {
    while (!rest_.empty() && (rest_[0] == ' ' || rest_[0] == ',' || rest_[0] == '\n')) rest_.remove_prefix(1);
  }

  std::string_view rest_;
  float scale_;
  Vec2 at_, start_;
  bool isRelative_ = false;
};

}  // namespace

GlyphPicture DrawPath(std::string_view path, int pixels) {
  PathReader reader(path, pixels);
  reader.Read();
  GlyphPicture picture{pixels, pixels, 0, pixels, std::vector<std::uint8_t>(std::size_t(pixels) * std::size_t(pixels))};
  FT_Outline outline{short(reader.ends.size()), short(reader.points.size()), reader.points.data(),
                     reader.tags.data(),        reader.ends.data(),          FT_OUTLINE_EVEN_ODD_FILL};
  FT_Bitmap bitmap{};
  bitmap.rows = bitmap.width = unsigned(pixels);
  bitmap.pitch = pixels;
  bitmap.buffer = picture.coverage.data();
  bitmap.num_grays = 256;
  bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
  FT_Library library{};
  if (FT_Init_FreeType(&library)) throw std::runtime_error("the font library doesn't start");
  const FT_Error error = FT_Outline_Get_Bitmap(library, &outline, &bitmap);
  FT_Done_FreeType(library);
  if (error) throw std::runtime_error("an outline can't be drawn: " + std::string(path.substr(0, 40)));
  return picture;
}
