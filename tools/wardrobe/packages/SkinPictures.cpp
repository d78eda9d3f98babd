#include "wardrobe/packages/SkinPictures.h"

#include <algorithm>
#include <functional>

#include "wardrobe/geometry/Point.h"
#include "wardrobe/paint/Limbs.h"

namespace {

void Put(std::uint8_t* pixel, Vec3 colour, float alpha = 1) {
  for (const float part : {colour.x, colour.y, colour.z, alpha}) *pixel++ = std::uint8_t(std::clamp(part, 0.f, 1.f) * 255 + .5f);
}

// The eyeball as seen along its axis, from -1 to 1 both ways, with an iris of that grey. Light gathers at its lower rim.
Vec3 EyeAt(float x, float y, float grey) {
  constexpr float Ring = .58f, Pupil = .22f, Soft = .035f;
  const float r = std::hypot(x, y), angle = std::atan2(y, x);
  const auto disc = [r](float at) { return std::clamp((at - r) / Soft + .5f, 0.f, 1.f); };
  float fibres = 0;
  for (int k = 11; k < 70; k += 5)
    fibres += std::cos(angle * float(k) + 2.4f * float(k)) * (.2f + .8f * std::abs(std::sin(1.7f * float(k)))) / 6;
  const float glow = std::clamp(.5f - .9f * y - .2f * std::abs(x), 0.f, 1.f);
  float iris = grey * Lerp(.60f + .1f * fibres, 1.5f * (1 + .1f * fibres), glow);
  iris *= 1 - .78f * std::pow(std::clamp((r - Ring + .13f) / .12f, 0.f, 1.f), 1.5f);
  const float shade = .55f * std::clamp(r - .55f, 0.f, 1.f);
  Vec3 colour = Lerp(Vec3(.90f * (1 - .6f * shade), .875f * (1 - shade), .87f * (1 - shade)), Vec3(iris, iris, iris), disc(Ring));
  colour = Lerp(colour, {.035f, .025f, .035f}, disc(Pupil));
  const float lid = .5f * std::pow(std::clamp((y - .02f) / .3f, 0.f, 1.f), 1.2f);
  colour = colour * Vec3(1 - lid * .85f, 1 - lid, 1 - lid);
  for (const auto& [px, py, size, strength] : {std::array{-.17f, .17f, .105f, 1.f}, {.16f, -.2f, .035f, 1.f}})
    colour = Lerp(colour, {1, 1, 1}, std::clamp((size - std::hypot(x - px, y - py)) / .03f + .5f, 0.f, 1.f) * strength);
  return colour;
}

// Calls paint(pixel, dark eye, how much of the iris' colour shows) for a picture with a rim of 13 pixels around the eye.
Picture PaintedEye(const std::function<void(std::uint8_t* pixel, Vec3 dark, float part)>& paint) {
  constexpr int Size = 256, Rim = 13;
  constexpr float Dark = .25f, Light = .5f;
  const auto at = [](int i) { return std::clamp((float(i - Rim) + .5f) / float(Size - 2 * Rim) * 2 - 1, -1.f, 1.f); };
  Picture picture(Size, Size);
  for (int y = 0; y < Size; ++y)
    for (int x = 0; x < Size; ++x) {
      const Vec3 dark = EyeAt(at(x), at(y), Dark);
      paint(picture.At(x, y), dark, (EyeAt(at(x), at(y), Light).y - dark.y) / (Light - Dark));
    }
  return picture;
}

// Without the tone that the game gives back.
Canvas Greyed(Canvas skin) {
  const Color base = HoneyTone().base;
  skin.Tint({.8f / base.r, .8f / base.g, .8f / base.b});
  return skin;
}

float ClearOf(float part) { return std::clamp(part / .45f, 0.f, 1.f); }

}  // namespace

Picture PlainPicture(int width, int height, int grey) {
  Picture picture(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) Put(picture.At(x, y), Vec3(1, 1, 1) * (float(grey) / 255));
  return picture;
}

const Picture& FacePicture() {
  static const Picture picture = [] {
    Canvas face = Greyed(BareFace(HoneyTone()));
    face.Lay(Box(FaceArea.corner + FaceArea.span * .985f, FaceArea.span), {.29f, .14f, .17f});  // in the mouth
    return face.Painted();
  }();
  return picture;
}

const Picture& TrunkPicture() {
  static const Picture picture = Greyed(BareTrunk(HoneyTone())).Painted();
  return picture;
}
const Picture& ArmsPicture() {
  static const Picture picture = Greyed(BareArms(HoneyTone())).Painted();
  return picture;
}
const Picture& LegsPicture() {
  static const Picture picture = Greyed(BareLegs(HoneyTone())).Painted();
  return picture;
}

Picture IrisPicture() {
  return PaintedEye([](std::uint8_t* pixel, Vec3, float part) {
    const float clear = ClearOf(part);
    Put(pixel, Vec3(1, 1, 1) * (.55f * (clear > .02f ? part / clear : .5f)));
  });
}

Picture EyeMapPicture() {
  return PaintedEye([](std::uint8_t* pixel, Vec3 dark, float part) {
    const float cover = 1 - ClearOf(part);
    Put(pixel, (dark - Vec3(1, 1, 1) * (part * .25f)) / std::max(cover, .02f), cover);
  });
}

// The back ones lie in the shade of the cheeks.
Picture TeethPicture() {
  constexpr int Width = 256, Height = 32;
  Picture picture(Width, Height);
  for (int y = 0; y < Height; ++y)
    for (int x = 0; x < Width; ++x) {
      const float up = (float(y) + .5f) / Height, side = std::abs((float(x) + .5f) / Width * 2 - 1);
      float gap = 0;
      for (const float at : {0.f, .29f, .53f, .71f, .85f}) gap = std::max(gap, std::exp(-Square((side - at) / Lerp(.022f, .012f, up))));
      const float light = Lerp(.94f, .42f, std::pow(side, 1.5f)) * (1 - .24f * gap) * Lerp(1.f, .86f, SmoothStep(up, .5f, 1));
      Put(picture.At(x, y), Vec3(.97f, .935f, .89f) * light);
    }
  return picture;
}

// Fine hairs that lean outward and grow longer toward the outer corner, over a dark line of roots.
Picture LashesPicture(const LashKind& kind) {
  constexpr int Width = 512, Height = 128;
  std::vector<float> cover(std::size_t(Width * Height));
  for (int i = 0; i < kind.count * 2; ++i) {
    const float t = std::pow((float(i / 2) + .5f) / float(kind.count), .9f), other = float(i % 2);
    const float length = Height * kind.length * Along({0, .2f, .6f, .88f, 1}, {.1f, .3f, .66f, .98f, .85f}, t) *
                         (.9f + .1f * std::sin(float(i) * 5.3f)) * (1 - .18f * other);
    const float lean = Along({0, .35f, 1}, {-.05f, .18f, .62f}, t) * Height + 8 * other;
    for (int y = 0; y < int(length); ++y) {
      const float s = float(y) / length, middle = t * Width + std::sin(float(i) * 2.1f) * 3 + lean * std::pow(s, 1.7f);
      const float half = kind.thickness * (1 - s) + .25f;
      for (int x = std::max(0, int(middle - half) - 1); x <= std::min(Width - 1, int(middle + half) + 1); ++x) {
        float& own = cover[std::size_t(y * Width + x)];
        own = std::max(own, std::clamp(half - std::abs(float(x) + .5f - middle) + .5f, 0.f, 1.f));
      }
    }
  }
  Picture picture(Width, Height);
  for (int y = 0; y < Height; ++y)
    for (int x = 0; x < Width; ++x) Put(picture.At(x, y), {.09f, .067f, .059f}, y < 15 ? 1 : cover[std::size_t(y * Width + x)]);
  return picture;
}
