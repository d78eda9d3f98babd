#include "wardrobe/pictures/Treasure.h"

#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Trinkets.h"
#include "wardrobe/pictures/Thumbnail.h"

namespace {

float Chance(std::minstd_rand& dice) { return float(dice() - 1) / float(std::minstd_rand::max()); }

}  // namespace

void AddGems(Garment& things, int count, Vec3 foot, Vec3 reach, std::minstd_rand& dice) {
  if (count == 0) return;
  const Surface gem = Stacked(Circle(.3f, 8), {{-.3f, {.001f, .001f}}, {0}, {.13f, {.66f, .66f}}, {.13f, {.001f, .001f}}});
  Surface light, deep;
  for (int i = 0; i < count; ++i) {  // each a golden angle on from the one before
    const float out = std::sqrt((float(i) + .3f) / float(count)), around = float(i) * 2.39996f;
    const Vec3 place = foot + Vec3(std::sin(around) * out, 1 - out, std::cos(around) * out) * reach;
    const Quaternion turn = TurnOf({Chance(dice) * 70 + 10, Chance(dice) * 360, Chance(dice) * 60 - 30});
    (i % 3 == 0 ? deep : light).Add(Placed(gem, place, turn));
  }
  things.pieces.push_back(Faceted(light, Plain("crystal", ColourOf("#8A68D6"))));
  things.pieces.push_back(Faceted(deep, Plain("crystal", ColourOf("#6C4AB6"))));
}

namespace {

// In decimetres of its own; nothing is nearer than the gems.
class Heap {
 public:
  Garment Make(const Treasure& treasure) {
    if (treasure.isPresent) AddParcel();
    const int gems = Shown(treasure.gems, 100), coins = Shown(treasure.coins, 250), tickets = Shown(treasure.tickets, 6);
    const float aside = gems > 0 && coins > 0 ? .45f + .1f * std::sqrt(float(gems + coins)) : 0;
    AddTickets(tickets, {coins > 0 ? -.2f : 0, 0, treasure.isPresent ? -.5f : -.9f});
    AddCoins(coins, {aside, 0, -.3f});
    const float wide = .25f * std::sqrt(float(gems));
    AddGems(heap_, gems, {-aside * .6f, .2f, .5f}, {wide, 1.05f * wide, .8f * wide}, random_);
    return std::move(heap_);
  }

 private:
  static int Shown(int amount, int each) {
    return amount == 0 ? 0 : std::max(1, int(std::lround(3 * std::pow(float(amount) / float(each), .6f))));
  }
  float Chance() { return ::Chance(random_); }

  // In stacks, the highest one behind.
  void AddCoins(int count, Vec3 middle) {
    constexpr float Thick = .085f;
    Surface coin = Solid(Circle(.36f, 22), {Thick, .02f}), mark = Placed(Solid(Star({}, .2f), {.02f, .006f}), {0, 0, Thick / 2});
    const Quaternion flat = Quaternion::FromAxis({1, 0, 0}, -90);
    Surface coins, marks;
    for (int stack = 0; count > 0; ++stack) {
      const int high = std::min(count, std::max(2, 10 - stack * 2));
      const float around = float(stack) * 2.39996f + 2.6f, out = stack == 0 ? 0 : .42f + .3f * std::sqrt(float(stack));
      const Vec3 foot = middle + Vec3(std::sin(around) * out, 0, std::cos(around) * out);
      for (int i = 0; i < high; ++i) {
        const Vec3 place = foot + Vec3(Chance() * .06f, Thick * (float(i) + .5f), Chance() * .06f);
        coins.Add(Placed(coin, place, flat));
        if (i + 1 == high) marks.Add(Placed(mark, place, Quaternion::FromAxis({0, 1, 0}, Chance() * 72) * flat));
      }
      count -= high;
    }
    heap_.Add(std::move(coins), Plain("metal", ColourOf("#D6AC52"))).Add(std::move(marks), Plain("metal", ColourOf("#F3D894")));
  }

  // Fanned out, upright.
  void AddTickets(int count, Vec3 middle) {
    count = std::min(count, 9);
    const Shape ticket = {{-.42f, -.7f}, {.42f, -.7f}, {.42f, .28f},  {.34f, .35f},  {.42f, .42f},
                          {.42f, .7f},   {-.42f, .7f}, {-.42f, .42f}, {-.34f, .35f}, {-.42f, .28f}};
    Surface light, deep, stars;
    for (int i = 0; i < count; ++i) {
      const Quaternion turn = Quaternion::FromAxis({0, 0, 1}, (float(i) - float(count - 1) / 2) * -13);
      const Vec3 place = middle + turn * Vec3(0, 1.15f, 0) + Vec3(0, -.25f, .05f * float(i));
      (i % 2 == 0 ? light : deep).Add(Placed(Solid(ticket, {.03f, .008f}), place, turn));
      stars.Add(Placed(Placed(Solid(Star({}, .2f), {.02f, .005f}), {0, -.15f, .02f}), place, turn));
    }
    heap_.Add(std::move(light), Plain("cotton", ColourOf("#3B8A7B"))).Add(std::move(deep), Plain("cotton", ColourOf("#2A6A5E")));
    heap_.Add(std::move(stars), Plain("cotton", ColourOf("#F4EEE0")));
  }

  void AddParcel() {
    const Fabric paper = Plain("satin", ColourOf("#D9708C")), ribbon = Plain("satin", ColourOf("#F3E3C0"));
    const Vec3 middle(0, 1.1f, -1.9f);
    heap_.Add(Placed(Solid(RoundedBox({}, {2.6f, 2.2f}, .06f), {2.2f, .06f}), middle), paper);
    heap_.Add(Placed(Solid(RoundedBox({}, {2.75f, .55f}, .06f), {2.35f, .06f}), middle + Vec3(0, .95f, 0)), paper);
    heap_.Add(Placed(Solid(RoundedBox({}, {.42f, 2.52f}, .03f), {2.4f, .02f}), middle + Vec3(0, .02f, 0)), ribbon);
    heap_.Add(Bow({middle + Vec3(0, 1.3f, .2f), Unit({0, .35f, 1}), {}}, 1.15f, 0), ribbon);
  }

  std::minstd_rand random_{7};
  Garment heap_;
};

}  // namespace

Picture PictureOf(const House& house, Garment things, Vec3 toward, int width, int height) {
  for (Piece& piece : things.pieces) piece.surface = Placed(std::move(piece.surface), {0, 10.5f, 0});  // out of her shadow
  const Wearable made = house.finisher.Finish(std::move(things), 24'000);
  const std::vector<Shown> shown = {AtRest(made.opaque, made.picture)};
  Camera camera = Filling(shown, toward.Normalized());
  camera.angle *= std::max(1.f, float(height) / float(width));  // it fills a square
  return Draw(shown, camera, width, height, std::nullopt);
}

Picture HeapOf(const House& house, const Treasure& treasure, int width, int height) {
  return PictureOf(house, Heap().Make(treasure), {.12f, .42f, 1}, width, height);
}
