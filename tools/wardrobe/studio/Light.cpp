#include "wardrobe/studio/Light.h"

#include "wardrobe/cloth/Fabric.h"
#include "wardrobe/geometry/Point.h"

namespace {

const Vec3 Key = Vec3(-.45f, .75f, .9f).Normalized(), Fill = Vec3(.9f, .25f, .7f).Normalized(), Rim = Vec3(.5f, .6f, -1).Normalized();

Vec3 Power(Vec3 v, Vec3 by) {
  return {std::pow(std::max(v.x, 0.f), by.x), std::pow(std::max(v.y, 0.f), by.y), std::pow(std::max(v.z, 0.f), by.z)};
}
Vec3 Grey(float v) { return {v, v, v}; }

Vec3 Screened(Vec3 light, float shoulder, float damping = .5f) {
  const auto part = [&](float v) { return std::pow(std::clamp(v / (1 + std::max(0.f, v - shoulder) * damping), 0.f, 1.f), 1 / 2.2f); };
  return {part(light.x), part(light.y), part(light.z)};
}

float Facing(Vec3 normal, Vec3 toward, float power) { return std::pow(std::max(0.f, Dot(normal, toward)), power); }

// Light runs on under the surface, red farthest; hollows turn warm instead of grey.
Vec3 OnSkin(const Surroundings& at) {
  const Vec3 wrap(.62f, .42f, .36f), hollow = Power(Grey(Lerp(.22f, 1.f, at.open)), {.50f, .80f, .85f});
  const auto soft = [&](Vec3 light) {
    const auto part = [d = Dot(at.normal, light)](float w) { return std::clamp((d + w) / (1 + w), 0.f, 1.f); };
    return Vec3(part(wrap.x), part(wrap.y), part(wrap.z));
  };
  const Vec3 key = soft(Key), shadow = Lerp(Vec3(.40f, .32f, .32f), Vec3(1, 1, 1), 1) * 1.f;
  const Vec3 lit = Power(Grey(at.lit), {.55f, .95f, 1.05f});
  const Vec3 cast = Vec3(.40f, .32f, .32f) + (shadow - Vec3(.40f, .32f, .32f)) * lit;
  const Vec3 light = Vec3(1.06f, 1.02f, .985f) * key * key * cast + Vec3(.34f, .32f, .36f) * soft(Fill) * hollow +
                     Lerp(Vec3(.30f, .24f, .23f), Vec3(.46f, .45f, .47f), at.normal.y * .5f + .5f) * hollow;
  const Vec3 half = Unit(Key + at.toEye);
  const float shine = (Facing(at.normal, half, 14) * .02f + Facing(at.normal, half, 70) * .03f) * at.lit;
  const float edge = std::pow(1 - std::clamp(Dot(at.normal, at.toEye), 0.f, 1.f), 3.f) * (.10f + .55f * std::max(0.f, Dot(at.normal, Rim)));
  return Screened(at.albedo * light + Grey(shine) + (at.albedo * .6f + Grey(.05f)) * hollow * edge, .80f);
}

Vec3 OnCloth(const Surroundings& at) {
  const float shine = std::clamp(at.sheen, 0.f, 1.f), wrap = .35f - .2f * shine;
  const float diffuse = std::max(0.f, (Dot(at.normal, Key) + wrap) / (1 + wrap));
  const Vec3 light = (Vec3(1.42f, 1.36f, 1.30f) * (diffuse * Lerp(.35f, 1.f, at.lit)) +
                      Vec3(.38f, .36f, .42f) * std::max(0.f, Dot(at.normal, Fill) * .6f + .4f) +
                      Vec3(.52f, .49f, .50f) * ((at.normal.y * .5f + .5f) * Lerp(.45f, 1.f, at.open)) + Vec3(.20f, .17f, .17f)) *
                     Lerp(.62f, 1.f, at.open);
  const Vec3 tone = at.albedo * 2.2f + Grey(.10f);  // satin shines in its own colour, or it would look like latex
  const float key = Facing(at.normal, Unit(Key + at.toEye), 32), fill = Facing(at.normal, Unit(Fill + at.toEye), 32);
  const Vec3 gloss = tone * (shine * .50f * (key * Lerp(.4f, 1.f, at.lit) + .5f * fill));
  const float edge = std::pow(1 - std::clamp(Dot(at.normal, at.toEye), 0.f, 1.f), 3.5f) * (.35f + std::max(0.f, Dot(at.normal, Rim)));
  return Screened(at.albedo * light * .74f + gloss + (at.albedo * .7f + Grey(.06f)) * (edge * .6f), .70f, .58f);  // white keeps its folds
}

// A light band lies where the hair turns from up to sideways.
Vec3 OnHair(const Surroundings& at) {
  const float open = Lerp(.50f, 1.f, at.open), key = std::clamp((Dot(at.normal, Key) + .45f) / 1.45f, 0.f, 1.f);
  const Vec3 light = Vec3(1.00f, .96f, .92f) * (key * Lerp(.45f, 1.f, at.lit)) +
                     Vec3(.26f, .25f, .28f) * (std::clamp(Dot(at.normal, Fill) * .6f + .4f, 0.f, 1.f) * open) +
                     Vec3(.34f, .32f, .34f) * ((at.normal.y * .3f + .7f) * open);
  const float band = std::exp(-Square(at.normal.y - .60f) / .018f) * std::clamp(Dot(at.normal, Key) * 1.1f + .15f, 0.f, 1.f) *
                     Lerp(.35f, 1.f, at.lit) * open;
  return Screened(at.albedo * light + (at.albedo * 1.1f + Grey(.05f)) * band, .80f);
}

}  // namespace

Vec3 MainLight() { return Key; }

Vec3 LightOf(const Surroundings& at) {
  if (at.sheen > 1.5f) return OnHair(at);
  return std::abs(at.sheen - Sheen::Skin) < .05f ? OnSkin(at) : OnCloth(at);
}
