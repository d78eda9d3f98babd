#include "support/stage/SwappedCloth.h"

#include <algorithm>

#include "base/Format.h"

namespace {

constexpr Vec4 White{1, 1, 1, 1};
const ShaderProperty Values[]{
    {"_NewColor1", White}, {"_NewColor2", White}, {"_NewColor3", White}, {"_NewColor4", White}, {"_NewColor5", White},
    {"_Soft_FallOff1", 0.f}, {"_Soft_FallOff2", 0.f}, {"_Soft_FallOff3", 0.f}, {"_Soft_FallOff4", 0.f}, {"_Soft_FallOff5", 0.f},
    {"_ExtraGloss_FromColor4", 0.f}, {"_ExtraMetal_FromColor5", 0.f}, {"_OverallEffect", 1.f},
    {"_OutlineWidth", 0.f}, {"_OutlineColor", White}};

std::size_t Brightness(const std::uint8_t* pixel) { return std::size_t(pixel[0] * 77 + pixel[1] * 150 + pixel[2] * 29) >> 8; }

struct Pixels {
  float count = 0, light = 0;
  Vec3 color;
  void Add(const Pixels& more) { count += more.count, light += more.light, color += more.color; }
};
using ByBrightness = std::array<Pixels, 256>;

ByBrightness Sorted(const Picture& cloth) {
  ByBrightness pixels;
  for (std::size_t i = 0; i < cloth.pixels.size(); i += 4)
    if (const std::uint8_t* pixel = &cloth.pixels[i]; pixel[3] > 127)
      pixels[Brightness(pixel)].Add({1, float(Brightness(pixel)), {float(pixel[0]), float(pixel[1]), float(pixel[2])}});
  return pixels;
}

// Few pixels are much darker or lighter than the rest: they don't count.
std::pair<float, float> Range(const ByBrightness& pixels) {
  constexpr float Few = 0.02f;
  float all = 0, before = 0, darkest = 255, lightest = 0;
  for (const Pixels& some : pixels) all += some.count;
  for (std::size_t light = 0; light < pixels.size(); ++light) {
    if (before <= all * (1 - Few)) lightest = float(light);
    before += pixels[light].count;
    if (before > all * Few) darkest = std::min(darkest, float(light));
  }
  return {darkest, lightest};
}

Color Shaded(const Color& color, float by) {
  return {std::min(1.f, color.r * by), std::min(1.f, color.g * by), std::min(1.f, color.b * by)};
}

}  // namespace

const Shader SwappedCloth::Colors{"Colour swap", Shader::Surface::Opaque, 2000, false, Values};

SwappedCloth::SwappedCloth(Picture cloth) : cloth_(std::move(cloth)) {
  ByBrightness pixels = Sorted(cloth_);
  auto [darkest, lightest] = Range(pixels);
  const float range = std::max(float(Slots), lightest - darkest);  // so that each slot has some
  darkest = std::min(darkest, 255 - range);
  std::array<Pixels, Slots> slots;
  for (std::size_t light = 0; light < pixels.size(); ++light) {
    place_[light] = std::clamp((float(light) - darkest) / range, 0.f, 0.999f) * Slots;
    pixels[light].Add({0.001f, 0.001f * float(light), Vec3(1, 1, 1) * (0.001f * float(light))});  // grey where the cloth has nothing
    slots[std::size_t(place_[light])].Add(pixels[light]);
  }
  for (std::size_t slot = 0; slot < Slots; ++slot) {
    const Vec3 color = slots[slot].color * (1 / slots[slot].count / 255);
    own_[slot] = {color.x, color.y, color.z};
    light_[slot] = std::max(1.f, slots[slot].light / slots[slot].count);
  }
}

void SwappedCloth::TakeBack(Material& colors) const {
  for (int slot = 0; slot < Slots; ++slot) colors.SetColor(Format("_NewColor{0}", slot + 1), own_[std::size_t(slot)]);
}

// For each brightness: its slot's colour, which runs into the next one's as far as it is soft.
std::array<Color, 256> SwappedCloth::Palette(const Material& colors) const {
  const float gloss = colors.GetFloat("_ExtraGloss_FromColor4"), metal = colors.GetFloat("_ExtraMetal_FromColor5");
  const float outline = colors.GetFloat("_OutlineWidth");
  std::array<Color, Slots> slots;
  for (int slot = 0; slot < Slots; ++slot) slots[std::size_t(slot)] = colors.GetColor(Format("_NewColor{0}", slot + 1));
  std::array<Color, 256> palette;
  for (std::size_t light = 0; light < palette.size(); ++light) {
    const int slot = int(place_[light]);
    const float within = place_[light] - float(slot), toBorder = std::min(within, 1 - within);
    const int next = std::clamp(within < 0.5f ? slot - 1 : slot + 1, 0, Slots - 1);
    const float soft = colors.GetFloat(Format("_Soft_FallOff{0}", slot + 1));
    Color color = Lerp(slots[std::size_t(slot)], slots[std::size_t(next)], soft > 0 ? std::max(0.f, 0.5f - toBorder / soft) : 0);
    color = Shaded(color, float(light) / light_[std::size_t(slot)]);
    if (slot == 3) color = Lerp(color, Color(), gloss * within);
    if (slot == 4) color = Shaded(color, 1 + metal * (2 * within - 1));
    palette[light] = next != slot && toBorder < outline / 4 ? colors.GetColor("_OutlineColor") : color;
  }
  return palette;
}

Picture SwappedCloth::In(const Material& colors) const {
  const auto palette = Palette(colors);
  const float effect = colors.GetFloat("_OverallEffect");
  Picture swapped = cloth_;
  for (std::size_t i = 0; i < swapped.pixels.size(); i += 4) {
    std::uint8_t* pixel = &swapped.pixels[i];
    const Color& color = palette[Brightness(pixel)];
    const float parts[] = {color.r, color.g, color.b};
    for (int part = 0; part < 3; ++part) pixel[part] = std::uint8_t(Lerp(float(pixel[part]), parts[part] * 255, effect) + 0.5f);
  }
  return swapped;
}
