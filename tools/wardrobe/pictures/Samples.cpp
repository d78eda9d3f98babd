#include "base/Format.h"
#include "base/Parse.h"
#include "wardrobe/cloth/Fabric.h"
#include "wardrobe/cloth/Motifs.h"
#include "wardrobe/paint/Canvas.h"
#include "wardrobe/pictures/PictureTask.h"

// The sample book: each sticker is a piece of the House's own cloth, cut with pinking shears.

namespace {

constexpr float Repeat = 250;  // pixels for one repeat of the pattern
constexpr float Tooth = 18, Deep = 8;

// A zigzag along one side, from its first tooth to its last.
Shape Pinked(Vec2 from, Vec2 to) {
  const Vec2 way = to - from, inward = Vec2(-way.y, way.x) / way.Length() * Deep;
  const int teeth = int(std::lround(way.Length() / Tooth));
  Shape edge;
  for (int i = 0; i < teeth; ++i) {
    edge.push_back(from + way * (float(i) / float(teeth)));
    edge.push_back(from + way * ((float(i) + .5f) / float(teeth)) + inward);
  }
  return edge;
}

// Flat, from its lower left corner on. What lets light through lies on what the garment is lined with.
Canvas ClothOf(const Order& order, int width, int height) {
  const Fabric fabric = MainFabric(order), lining = LiningFabric(order);
  const auto at = [](const Picture& cloth, int x, int y) {
    const auto wrapped = [](int pixel, int size) { return int(Fraction(float(pixel) / Repeat) * float(size)); };
    const std::uint8_t* p = cloth.At(wrapped(x, cloth.width), wrapped(y, cloth.height));
    return Color{float(p[0]) / 255, float(p[1]) / 255, float(p[2]) / 255, float(p[3]) / 255};
  };
  Canvas canvas({width, height, {}, {float(width), float(height)}});
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      const Color above = at(*fabric.picture, x, y), c = Lerp(at(*lining.picture, x, y), above, above.a);
      canvas.At(x, y) = {c.r, c.g, c.b, 1};
    }
  return canvas;
}

Picture SampleOf(const Order& order) {
  constexpr float Size = 256, Low = (Size - Repeat) / 2, High = Size - Low;
  Canvas canvas = ClothOf(order, int(Size), int(Size));
  Shape cut;
  const Vec2 corners[] = {{Low, Low}, {High, Low}, {High, High}, {Low, High}};
  for (std::size_t i = 0; i < 4; ++i) cut = Joined(std::move(cut), Pinked(corners[i], corners[(i + 1) % 4]));
  canvas.Keep(Mask(canvas.Where(), {cut}));
  return canvas.Painted();
}

// Its first cloths side by side, each with its shadow on the one before.
Picture AlbumOf(const std::vector<Order>& cloths) {
  constexpr int Width = 984, Height = 304;
  constexpr float Shadow = 12;
  Canvas canvas({Width, Height, {}, {Width, Height}});
  for (std::size_t i = 0; i < cloths.size(); ++i) {
    const int left = int(i) * Width / int(cloths.size());
    const Mask shadow(canvas.Where(), {Box({float(left), 0}, {Width, Height})}, Shadow);
    canvas.Tint(shadow, {.6f, .52f, .58f});
    canvas.Lay(ClothOf(cloths[i], Width - left, Height).Painted(), left, 0);
  }
  canvas.Keep(Mask(canvas.Where(), {Joined(Pinked({0, 0}, {Width, 0}), {{Width, 0}, {Width, Height}, {0, Height}})}));
  return canvas.Painted();
}

// The cloth of a garment, or one from which nothing was made yet: then the row says itself what it is.
Order ClothFor(const Tables& tables, const Words& row) {
  if (const auto product = ParseInt(row.at("ProductId"))) return tables.orders.at(*product);
  const std::string &fabric = row.at("Fabric"), &pattern = row.at("Pattern"), &main = row.at("MainColour"), &second = row.at("SecondColour");
  return {.fabric = fabric, .pattern = pattern, .mainColour = ColourOf(main), .secondColour = ColourOf(second),
          .words = Format("{0} {1} {2} {3}", fabric, pattern, main, second)};
}

void AddSamples(Worklist& list, const Tables& tables) {
  constexpr std::size_t Shown = 5;
  std::map<std::string, std::vector<Order>> albums;
  for (const auto& [id, row] : tables.Read("Sticker")) {
    const Order cloth = ClothFor(tables, row);
    list.push_back(Later(PictureTask(Format("Sticker/Sticker/{0}", id), cloth.words, [cloth](const House&) { return SampleOf(cloth); })));
    if (auto& album = albums[row.at("StickerAlbumId")]; album.size() < Shown) album.push_back(cloth);
  }
  for (const auto& [album, cloths] : albums) {
    std::string recipe;
    for (const Order& cloth : cloths) recipe += cloth.words;
    list.push_back(Later(PictureTask("Sticker/Album/" + album, recipe, [cloths](const House&) { return AlbumOf(cloths); })));
  }
}

const Adds samples(AddSamples);

}  // namespace
