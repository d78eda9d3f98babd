/*
 * Lays tinted pictures over a ground colour, four bytes per pixel with straight alpha. Add handles
 * a layer of the same size without placement pixel by pixel and passes the others to AddPlaced,
 * which works backwards: for a pixel of the result it computes the place in the layer, reads it
 * with Sample, tints it and blends it in with Cover. Since Cover changes the result in place, the
 * order of the calls is the order of the layers.
 */
#include "engine/data/LayeredPicture.h"

#include <algorithm>
#include <cmath>

namespace {

using Pixel = std::array<float, 4>;  // 0 to 255

// Adding a half before the cut rounds to the nearest: 127.5 becomes 128.
std::uint8_t Byte(float value) { return std::uint8_t(std::clamp(value + 0.5f, 0.f, 255.f)); }

// In this order, no number at all becomes a place, too.
float Within(int size, float place) { return std::max(0.f, std::min(float(size - 1), place)); }

// Between the four pixels around the place, which counts from the middle of the first one.
Pixel Sample(const Picture& picture, Vec2 at) {
  const float x = Within(picture.width, at.x), y = Within(picture.height, at.y);
  // At the last column or row the neighbour is the pixel itself, which keeps the reads inside the
  // picture.
  const int left = int(x), low = int(y), right = std::min(left + 1, picture.width - 1), high = std::min(low + 1, picture.height - 1);
  const std::uint8_t *a = picture.At(left, low), *b = picture.At(right, low), *c = picture.At(left, high), *d = picture.At(right, high);
  const float tx = x - float(left), ty = y - float(low);
  Pixel pixel{};
  if ((a[3] | b[3] | c[3] | d[3]) == 0) return pixel;  // most of what is painted on skin is clear
  for (std::size_t i = 0; i < 4; ++i) pixel[i] = Lerp(Lerp(float(a[i]), float(b[i]), tx), Lerp(float(c[i]), float(d[i]), tx), ty);
  return pixel;
}

void Cover(std::uint8_t* below, const Pixel& layer) {
  const float cover = std::clamp(layer[3] / 255, 0.f, 1.f);
  // Besides saving work, this avoids 0 / 0 below when the pixel underneath is clear too.
  if (cover == 0) return;
  // The share is the layer's part in the visible colour. An alpha of 51 under a cover of 0.5 gives
  // whole = 0.5 + 0.2 * 0.5 = 0.6 and share = 0.83, and the alpha becomes 153. Over a clear pixel
  // the share is 1, so its hidden colour doesn't show.
  const float whole = cover + float(below[3]) / 255 * (1 - cover), share = below[3] == 255 ? cover : cover / whole;
  // Tinting may exceed 255. Cutting it before the blend keeps a thin layer from brightening more
  // than full white would.
  for (std::size_t i = 0; i < 3; ++i) below[i] = Byte(Lerp(float(below[i]), std::min(layer[i], 255.f), share));
  if (below[3] != 255) below[3] = Byte(whole * 255);
}

Pixel Tinted(const Pixel& pixel, const Color& color) {
  return {pixel[0] * color.r, pixel[1] * color.g, pixel[2] * color.b, pixel[3] * color.a};
}

bool HasClearRim(const Picture& picture) {
  const auto isClear = [&](int x, int y) { return picture.At(x, y)[3] == 0; };
  for (int x = 0; x < picture.width; ++x)
    if (!isClear(x, 0) || !isClear(x, picture.height - 1)) return false;
  for (int y = 0; y < picture.height; ++y)
    if (!isClear(0, y) || !isClear(picture.width - 1, y)) return false;
  return true;
}

// The pixels from `from` to before `to` that a row or column of the layer can reach. Those beside it would read the clear rim.
struct Reach {
  int from, to;
  Reach(int size, float tiling, float offset) : from(0), to(size) {
    // Zero or less means the full range; AddPlaced passes 0 when it can't narrow the loop.
    if (tiling <= 0) return;
    // Solves uv = pixel / size * tiling + offset for the pixel. With size 1024, tiling 4 and
    // offset -1, uv 0 lies at 256 and uv 1 at 512, so 256 to 511 are visited. A layer wholly
    // outside leaves an empty range.
    const auto pixel = [&](float uv) { return std::clamp((uv - offset) / tiling * float(size), 0.f, float(size)); };
    from = int(pixel(0));
    to = int(std::ceil(pixel(1)));
  }
};

}  // namespace

LayeredPicture::LayeredPicture(int width, int height, Color ground) : picture_(width, height) {
  const std::uint8_t pixel[]{Byte(ground.r * 255), Byte(ground.g * 255), Byte(ground.b * 255), Byte(ground.a * 255)};
  for (std::size_t i = 0; i < picture_.pixels.size(); ++i) picture_.pixels[i] = pixel[i % 4];
}

void LayeredPicture::Add(const PictureLayer& layer) {
  const Picture& picture = layer.picture;
  if (picture.pixels.empty()) return;
  const bool isPlaced = layer.tiling != Vec2{1, 1} || layer.offset != Vec2() || layer.degrees != 0;
  if (isPlaced || picture.width != picture_.width || picture.height != picture_.height) return AddPlaced(layer);
  const auto tinted = [](float by) {
    std::array<std::uint8_t, 256> values;
    for (std::size_t i = 0; i < 256; ++i) values[i] = Byte(std::min(float(i) * by, 255.f));
    return values;
  };
  // One table of 256 products per channel replaces the float work for opaque pixels, which cover
  // what is below without blending.
  const std::array solid{tinted(layer.color.r), tinted(layer.color.g), tinted(layer.color.b)};
  for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
    const std::uint8_t* pixel = &picture.pixels[i];
    if (pixel[3] == 255 && layer.color.a == 1) {
      for (std::size_t part = 0; part < 3; ++part) picture_.pixels[i + part] = solid[part][pixel[part]];
      picture_.pixels[i + 3] = 255;
      continue;
    }
    Cover(&picture_.pixels[i], Tinted({float(pixel[0]), float(pixel[1]), float(pixel[2]), float(pixel[3])}, layer.color));
  }
}

void LayeredPicture::AddPlaced(const PictureLayer& layer) {
  const Picture& picture = layer.picture;
  const float angle = layer.degrees * 3.1415927f / 180, sine = std::sin(angle), cosine = std::cos(angle);
  const Vec2 size{float(picture.width), float(picture.height)}, middle{0.5f, 0.5f};
  // A turned layer isn't bounded by columns and rows, and a rim that isn't clear continues beyond
  // the edges; both need the whole result.
  const bool isPart = layer.degrees == 0 && HasClearRim(picture);
  const Reach columns(picture_.width, isPart ? layer.tiling.x : 0, layer.offset.x);
  const Reach rows(picture_.height, isPart ? layer.tiling.y : 0, layer.offset.y);
  for (int y = rows.from; y < rows.to; ++y)
    for (int x = columns.from; x < columns.to; ++x) {
      const Vec2 uv{(float(x) + 0.5f) / float(picture_.width), (float(y) + 0.5f) / float(picture_.height)};
      const Vec2 from = uv * layer.tiling + layer.offset - middle;
      // Turns the reading place and not the layer, after tiling and offset were applied.
      const Vec2 turned = Vec2{from.x * cosine - from.y * sine, from.x * sine + from.y * cosine} + middle;
      // Sample counts from the middle of the first pixel, hence the half taken off: uv 0.5 in a
      // width of 256 is 127.5, evenly between pixels 127 and 128.
      Cover(picture_.At(x, y), Tinted(Sample(picture, turned * size - middle), layer.color));
    }
}
