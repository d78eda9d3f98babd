#include "wardrobe/garments/Limb.h"
#include "wardrobe/garments/NeckLine.h"

namespace {

class Necklace : NeckLine {
 public:
  using NeckLine::NeckLine;

  Garment Make() {
    if (order_.Has("coral")) ShellsAndCoral();
    else if (order_.Has("fringe")) Waterfall();
    else if (order_.Has("spoon")) SoupBib();
    else if (order_.Has("diamonds")) Choker();
    else if (order_.cut == "strand") Strand();
    else AddChain(main_, .11f);
    return std::move(worn_);
  }

 private:
  void Strand() {
    const bool isCoral = order_.fabric == "stone", isCandy = order_.fabric == "glass";
    Path places = Evenly(line_, isCandy ? .19f : .14f);
    places.pop_back();
    const auto size = [&](std::size_t i) {  // larger in front
      const float near = 1 - std::abs(float(i) / float(places.size()) * 2 - 1);
      return isCandy ? .094f : (isCoral ? .068f + .02f * std::sin(float(i) * 2.6f) : .06f + .016f * near);
    };
    if (!isCandy && !isCoral) return Add(Beads(places, size, 12), main_);
    const Fabric colours[] = {main_, Plain(order_.fabric, order_.secondColour), isCandy ? Plain("glass", ColourOf("#FFD84D")) : main_,
                              isCandy ? Plain("glass", ColourOf("#8FD16A")) : main_};
    for (std::size_t colour = 0; colour < (isCandy ? 4u : 2u); ++colour) {
      Path some;
      std::vector<float> radii;
      for (std::size_t i = 0; i < places.size(); ++i)
        if ((isCandy ? i % 4 : std::size_t(i % 5 == 4)) == colour) some.push_back(places[i]), radii.push_back(size(i));
      Add(Beads(some, [&](std::size_t i) { return radii[i]; }, 12), colours[colour]);
    }
  }

  // Scallops and twigs take turns around her neck.
  void ShellsAndCoral() {
    AddChain(Gold(), .12f);
    const Fabric coral = Plain("stone", order_.secondColour);
    int i = 0;
    for (const float angle : Steps(-1.15f, 1.15f, 9)) {
      const std::size_t at = std::size_t(std::lround((angle / (2 * Pi) + .5f) * float(line_.size() - 1)));
      const float size = 1.25f - .5f * std::abs(angle) / 1.15f;
      const auto [place, normal] = OnCloth(line_[at] - Vec3(0, .06f, 0), .05f);
      const Ground::Spot spot{place, normal, form_.WeightsNear(place)};
      if (i++ % 2 == 0) AddScallop(spot, size);
      else AddTwig(spot, size, coral);
    }
  }
  void AddScallop(const Ground::Spot& spot, float size) {
    Shape shell = {{-.07f, 0}, {.07f, 0}};
    for (const float angle : Steps(-1.05f, 1.05f, 22))
      shell.push_back(Vec2(std::sin(angle), -std::cos(angle)) * (.34f + .022f * std::cos(angle * 16)));
    std::reverse(shell.begin() + 2, shell.end());
    for (Vec2& p : shell) p = p * size;
    Pin(spot, Solid(shell, {.05f, .02f, .05f}), main_);
    for (const float angle : Steps(-.8f, .8f, 6))
      Pin(spot,
          Cord(form_,
               {Vec3(0, -.03f, .045f) * size, Vec3(std::sin(angle) * .17f, -std::cos(angle) * .17f, .085f) * size,
                Vec3(std::sin(angle) * .31f, -std::cos(angle) * .31f, .04f) * size},
               .011f, 5, {.weights = Weights()}),
          Plain("pearl", ColourOf("#D9B7B0")));
  }
  void AddTwig(const Ground::Spot& spot, float size, const Fabric& coral) {
    const Path branches[] = {{{0, .02f, 0}, {.01f, -.2f, .02f}, {-.03f, -.44f, .03f}},
                             {{0, -.12f, .01f}, {.12f, -.24f, .03f}, {.13f, -.38f, .03f}},
                             {{0, -.18f, .01f}, {-.13f, -.26f, .03f}, {-.17f, -.36f, .04f}},
                             {{.1f, -.22f, .03f}, {.2f, -.26f, .04f}, {.22f, -.32f, .04f}}};
    for (Path branch : branches) {
      for (Vec3& p : branch) p = p * size;
      Pin(spot, Cord(form_, Curved(branch, 4), .032f * size, 6, {.weights = Weights()}), coral);
      Pin(spot, Ball(.036f * size, 8), coral, branch.back());
    }
  }

  // Crystals fall from a line of larger ones, longest in the middle.
  void Waterfall() {
    AddCrystals([](float angle) { return 2 + int(std::lround(4 * std::pow(std::cos(angle * 1.3f), 2.f))); }, 2.2f);
  }
  void SoupBib() {  // as broad everywhere, and dressed for dinner
    AddCrystals([](float) { return 4; }, 1);
    const Ground::Spot spot = Below(1.05f);
    Pin(spot, Solid(Ellipse({}, {.13f, .19f}), {.03f, .012f, .03f}), Silver());
    Pin(spot, Cord(form_, {{0, .17f, 0}, {0, .34f, .02f}, {0, .62f, 0}}, .026f, 8, {.weights = Weights()}), Silver());
  }

  // So many below each other at each angle of the line.
  void AddCrystals(const std::function<int(float angle)>& rows, float lastLength) {
    const Fabric light = main_, blue = Plain("crystal", order_.secondColour);
    Surface first, second;
    for (const float angle : Steps(-1.15f, 1.15f, 17)) {
      const std::size_t at = std::size_t(std::lround((angle / (2 * Pi) + .5f) * float(line_.size() - 1)));
      const int count = rows(angle);
      for (int i = 0; i < count; ++i) {
        const auto [place, normal] = OnCloth(line_[at] - Vec3(0, .165f * float(i), 0), .05f);
        const float size = i == 0 ? .085f : .064f;
        (i % 2 == 0 ? first : second)
            .Add(Placed(Gem(size, size, i + 1 == count ? size * lastLength : size, 6), place, Quaternion::Looking(normal)));
      }
    }
    AddChain(Silver(), .12f);
    worn_.pieces.push_back(Faceted(MovingWithSkin(form_, std::move(first)), light));
    worn_.pieces.push_back(Faceted(MovingWithSkin(form_, std::move(second)), blue));
  }

  void Choker() {
    const Vec3 low = form_.Wearer().Joint("neck01"), high = form_.Wearer().Joint("neck03");
    const Limb neck(form_.Wearer(), {Lerp(low, high, .55f), low - high, {0, 0, 1}, .95f, "neck02"});
    const Path around = neck.Around(.02f);
    const Nearest skin(form_.Wearer().Skin());  // in front it goes with her chin, behind with her back
    const auto moves = [&](Vec3 place) { return skin.Mean(form_.Wearer().Data().weights, place, 8, .05f); };
    Surface ribbon = Band(form_, {around.begin(), around.end() - 1}, {0, 1, 0}, .2f, .02f, {.isClosed = true, .weights = Weights()});
    for (Point& point : ribbon.points) point.weights = moves(point.position);
    worn_.Add(std::move(ribbon), main_);
    for (const float angle : {-.4f, 0.f, .4f}) {
      const float size = angle == 0 ? 1 : .75f;
      const Shape diamond = {{0, .15f * size}, {-.09f * size, 0}, {0, -.15f * size}, {.09f * size, 0}};
      const auto [place, normal, weights] = neck.At(angle, .04f);
      Pin({place, normal, moves(place)}, Solid(diamond, {.04f, .012f, .02f}), second_, {0, -.15f, 0});
    }
  }
};

Garment MakeNecklace(const DressForm& form, const Order& order) {
  return IsPendant(order) ? MakePendant(form, order) : Necklace(form, order).Make();
}

const Makes necklaces({25}, MakeNecklace);

}  // namespace
