// Draws the icon atlas: draw_icons LIST OUTPUT writes OUTPUT.png and OUTPUT.json. The list gives sizes in units of the canvas.
// Each sprite of the list is a glyph of the icon font, an outline of our own, or several of them on top of each other.

#include <cstdio>
#include <exception>
#include <stdexcept>
#include <utility>

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "engine/data/Picture.h"
#include "engine/files/Content.h"
#include "engine/graphics/FontFace.h"
#include "engine/graphics/PathPicture.h"
#include "engine/ui/Theme.h"

namespace {

constexpr int AtlasWidth = 1024, Gap = 8;  // the gap keeps neighbours apart when the atlas is drawn small
constexpr int PlainPixels = 100, FewPixels = 50;  // for each 100 units: icons are shown at about half their size

struct Layer {
  std::string glyph, path, color = "ink", below;  // below: the colour at the lower edge
  float scale = 1, x = 0, y = 0;                  // places on the grid of 24, y up
  struct Fields : FieldList<&Layer::glyph, &Layer::path, &Layer::color, &Layer::below, &Layer::scale, &Layer::x, &Layer::y> {};
};

class IconPainter {
 public:
  explicit IconPainter(JsonView paths) : font_(FontFace::Open(FontFile("materialdesignicons-webfont.ttf"))), paths_(paths) {}

  Picture Draw(const std::vector<Layer>& layers, int size) const {
    Picture picture(size, size);
    for (const Layer& layer : layers) Draw(layer, picture);
    return picture;
  }

 private:
  GlyphPicture Coverage(const Layer& layer, int pixels) const {
    if (layer.glyph.empty()) {
      std::string path = layer.path;
      paths_[path].Read(path);  // the list may name outlines that several sprites share
      return DrawPath(path, pixels);
    }
    const unsigned glyph = font_->GlyphNamed(layer.glyph);
    if (glyph == 0) throw std::runtime_error("the icon font has no \"" + layer.glyph + "\"");
    GlyphPicture picture = font_->Draw(glyph, float(pixels));
    picture.top += pixels / 8;  // the baseline lies an eighth above the lower edge
    return picture;
  }

  void Draw(const Layer& layer, Picture& picture) const {
    const float size = float(picture.width), unit = size / 24;
    const int pixels = int(size * layer.scale);
    const GlyphPicture letter = Coverage(layer, pixels);
    const int left = int((size - float(pixels)) / 2 + layer.x * unit) + letter.left;
    const int top = int((size - float(pixels)) / 2 + layer.y * unit) + letter.top;
    const Color from = Theme::Instance().Color(layer.color), to = layer.below.empty() ? from : Theme::Instance().Color(layer.below);
    for (int row = 0; row < letter.height; ++row)
      for (int column = 0; column < letter.width; ++column) {
        const int x = left + column, y = top - 1 - row;
        if (x < 0 || y < 0 || x >= picture.width || y >= picture.height) continue;
        const float covered = float(letter.coverage[std::size_t(row * letter.width + column)]) / 255;
        Mix(picture.At(x, y), Lerp(to, from, float(y) / size), covered);
      }
  }

  static void Mix(std::uint8_t* pixel, const Color& color, float covered) {
    const float above = color.a * covered, below = float(pixel[3]) / 255 * (1 - above), alpha = above + below;
    if (alpha <= 0) return;
    const float parts[] = {color.r, color.g, color.b};
    for (int i = 0; i < 3; ++i) pixel[i] = std::uint8_t((parts[i] * above * 255 + float(pixel[i]) * below) / alpha + 0.5f);
    pixel[3] = std::uint8_t(alpha * 255 + 0.5f);
  }

  std::shared_ptr<const FontFace> font_;
  JsonView paths_;
};

class Atlas {
 public:
  void Add(std::string_view name, Picture sprite, int pixelsPer100Units, const std::vector<int>& border) {
    const Place& place = PlaceOf(std::move(sprite));
    list_ += (list_.empty() ? "    \"" : ",\n    \"") + std::string(name) + "\": [" + std::to_string(place.x);
    for (int number : {place.y, place.sprite.width, place.sprite.height, pixelsPer100Units}) list_ += ", " + std::to_string(number);
    for (int number : border) list_ += ", " + std::to_string(number);
    list_ += "]";
  }

  void Write(const std::filesystem::path& output) {
    NextRow();
    Picture atlas(AtlasWidth, y_);
    for (const Place& place : places_)
      for (int row = 0; row < place.sprite.height; ++row)
        std::copy_n(place.sprite.At(0, row), std::size_t(place.sprite.width) * 4, atlas.At(place.x, place.y + row));
    const Bytes png = EncodePng(atlas);
    WriteWholeFile(output.string() + ".png", {reinterpret_cast<const char*>(png.data()), png.size()});
    const std::string picture = output.filename().string() + ".png";
    WriteWholeFile(output.string() + ".json", "{\n  \"picture\": \"" + picture + "\",\n  \"sprites\": {\n" + list_ + "\n  }\n}\n");
  }

 private:
  struct Place {
    Picture sprite;
    int x, y;
  };
  // Sprites that look the same share one.
  const Place& PlaceOf(Picture sprite) {
    for (const Place& known : places_)
      if (known.sprite.width == sprite.width && known.sprite.pixels == sprite.pixels) return known;
    if (x_ + sprite.width + Gap > AtlasWidth) NextRow();
    rowHeight_ = std::max(rowHeight_, sprite.height + Gap);
    const int x = std::exchange(x_, x_ + sprite.width + Gap);
    return places_.emplace_back(std::move(sprite), x, y_);
  }
  void NextRow() {
    y_ += rowHeight_;
    x_ = Gap;
    rowHeight_ = 0;
  }
  std::vector<Place> places_;
  std::string list_;
  int x_ = Gap, y_ = Gap, rowHeight_ = 0;
};

std::vector<Layer> LayersOf(JsonView sprite) {
  std::vector<Layer> layers;
  if (sprite["layers"]) sprite["layers"].Read(layers);
  else sprite.Read(layers.emplace_back());
  return layers;
}

void DrawAll(const char* list, const char* output) {
  const JsonText json(ReadWholeFile(list).value_or(""));
  if (!json.Root()) throw std::runtime_error("is no JSON text");
  const IconPainter painter(json.Root()["paths"]);
  Atlas atlas;
  for (const auto& [name, sprite] : json.Root()["sprites"].Members()) {
    int size = 128;
    std::vector<int> border;
    sprite["size"].Read(size);
    sprite["border"].Read(border);
    const int pixels = border.empty() && !sprite["shownLarge"] ? FewPixels : PlainPixels;
    atlas.Add(name, painter.Draw(LayersOf(sprite), size * pixels / 100), pixels, border);
  }
  std::vector<std::string> white;  // for layouts, which tint them
  json.Root()["white"].Read(white);
  for (const std::string& name : white) {
    const bool isPath = bool(json.Root()["paths"][name]);
    atlas.Add("icon-" + name, painter.Draw({{.glyph = isPath ? "" : name, .path = name, .color = "white"}}, 96), PlainPixels, {});
  }
  atlas.Write(output);
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) return std::fputs("draw_icons LIST OUTPUT\n", stderr), 2;
  try {
    DrawAll(arguments[1], arguments[2]);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s: %s\n", arguments[1], error.what());
    return 1;
  }
}
