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
Picture AlbumOf(const std::vector<Order>& orders) {
  constexpr int Width = 984, Height = 304;
  constexpr float Shadow = 12;
  Canvas canvas({Width, Height, {}, {Width, Height}});
  for (std::size_t i = 0; i < orders.size(); ++i) {
    const int left = int(i) * Width / int(orders.size());
    const Mask shadow(canvas.Where(), {Box({float(left), 0}, {Width, Height})}, Shadow);
    canvas.Tint(shadow, {.6f, .52f, .58f});
    canvas.Lay(ClothOf(orders[i], Width - left, Height).Painted(), left, 0);
  }
  canvas.Keep(Mask(canvas.Where(), {Joined(Pinked({0, 0}, {Width, 0}), {{Width, 0}, {Width, Height}, {0, Height}})}));
  return canvas.Painted();
}

void AddSamples(Worklist& list, const Tables& tables) {
  constexpr std::size_t Shown = 5;
  std::map<std::string, std::vector<Order>> albums;
  for (const auto& [id, row] : tables.Read("Sticker")) {
    const Order& order = tables.orders.at(ParseInt(row.at("ProductId")).value());
    list.push_back(PictureTask(Format("Sticker/Sticker/{0}", id), order.words, [order](const House&) { return SampleOf(order); }));
    if (auto& album = albums[row.at("StickerAlbumId")]; album.size() < Shown) album.push_back(order);
  }
  for (const auto& [album, orders] : albums) {
    std::string recipe;
    for (const Order& order : orders) recipe += order.words;
    list.push_back(PictureTask("Sticker/Album/" + album, recipe, [orders](const House&) { return AlbumOf(orders); }));
  }
}

const Adds samples(AddSamples);

}  // namespace
