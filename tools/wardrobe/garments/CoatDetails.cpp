#include "wardrobe/garments/CoatDetails.h"

#include "wardrobe/cloth/Badges.h"
#include "wardrobe/cloth/Fluff.h"
#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/Trinkets.h"

CoatBench::CoatBench(const CutCoat& coat)
    : coat_(coat), form_(coat.form), order_(coat.order), ground_(coat.form, coat.trunk), metal_(TrimFabric(coat.order)),
      second_(Plain(coat.order.fabric, coat.order.secondColour)) {}

Surface CoatBench::CuffsOf(float width, float lift) const {
  const float end = form_.ArmLength() - .08f;
  Surface cuffs = coat_.sleeves.Cut([&](const Point& p) { return form_.AlongArm(p.skin).length - end + width; });
  cuffs.MoveOut(lift);
  return cuffs;
}

namespace {

class Details : CoatBench {
 public:
  using CoatBench::CoatBench;

  Garment Make() {
    using Step = void (Details::*)();
    static const std::map<std::string_view, std::vector<Step>> steps = {
        {"blazer", {&Details::Edge, &Details::Buttons, &Details::FlapPockets, &Details::BreastPocket}},
        {"overcoat", {&Details::Edge, &Details::Buttons, &Details::FlapPockets}},
        {"trench", {&Details::Edge, &Details::DoubleButtons, &Details::Belted, &Details::SlantPockets, &Details::CuffStraps}},
        {"peacoat", {&Details::Edge, &Details::DoubleButtons, &Details::SlantPockets}},
        {"biker", {&Details::SlantZip, &Details::ZipPockets, &Details::HemBand}},
        {"trucker", {&Details::Placket, &Details::TruckerSeams, &Details::HemBand, &Details::Cuffs}},
        {"raincoat", {&Details::Placket, &Details::FlapPockets}},
        {"duffle", {&Details::Edge, &Details::Toggles, &Details::PatchPockets}},
        {"puffer", {&Details::Zip}},
        {"quilted", {&Details::Edge, &Details::Frogs, &Details::PatchPockets}},
        {"bomber", {&Details::Zip, &Details::Ribs, &Details::SlantPockets, &Details::Badge}},
        {"robe", {&Details::Facing, &Details::Sash, &Details::Badge}},
        {"parka", {&Details::Zip, &Details::PatchPockets, &Details::WaistCord}},
        {"tailcoat", {&Details::Showman}},
        {"work", {&Details::Placket, &Details::PatchPockets, &Details::ToolPocket, &Details::Cuffs}}};
    if (const auto mine = steps.find(order_.cut); mine != steps.end())
      for (const Step step : mine->second) (this->*step)();
    return std::move(made_);
  }

 private:
  // The pattern of the cloth below runs on over it.
  Surface Printed(Surface strip) const {
    for (Point& point : strip.points) {
      const auto off = [&](const Point& cloth) { return (cloth.position - point.position).Length(); };
      const Point& near = *std::ranges::min_element(coat_.trunk.points, {}, off);
      point.uv = near.uv + (point.position - near.position).Flat();
    }
    return strip;
  }

  void AddCord(Surface strip, const Fabric& fabric) {
    made_.Add(std::move(strip), fabric, IsLong());
    made_.pieces.back().isCord = true;
  }

  // ---- how the front closes
  bool IsDoubleBreasted() const {
    return order_.cut == "trench" || order_.cut == "peacoat" || (order_.cut == "blazer" && order_.Has("gold buttons"));
  }
  void Edge() { AddCord(Printed(ground_.Seam(FrontLine(IsDoubleBreasted() ? .5f : .1f), .025f)), coat_.fabric); }

  void Facing() {  // one half lies over the other
    const bool isOther = order_.Has("facing");
    Ground::Line edge = Upright(0, coat_.closing + .02f, coat_.hem + .03f, 40);
    for (Vec2& place : edge) place.x = .05f + .11f * SmoothStep(coat_.closing - place.y, 0, .9f);
    AddCord(ground_.Strap(edge, .3f, IsLong() ? .08f : .03f), isOther ? second_ : coat_.fabric);
    if (isOther) made_.Add(CuffsOf(.5f, .025f).Hemmed(.03f), second_);
  }

  void Buttons() {
    if (IsDoubleBreasted()) return DoubleButtons();
    const bool isSingle = order_.Has("single");
    const int count = isSingle ? 1 : order_.cut == "blazer" ? 2 : 3;
    for (int i = 0; i < count; ++i)
      made_.Add(ground_.Button({0, coat_.closing - .16f - .68f * float(i)}, isSingle ? .13f : .08f), isSingle ? metal_ : ButtonFabric());
  }

  void DoubleButtons() {
    const Fabric fabric = order_.HasAny({"anchor", "gold"}) ? Gold() : ButtonFabric();
    for (int i = 0; i < 3; ++i)
      for (const float side : {.33f, -.33f}) made_.Add(ground_.Button({side, coat_.closing - .2f - .72f * float(i)}, .085f), fabric);
  }

  void Placket() {
    AddCord(Printed(ground_.Strap(FrontLine(0), .26f, .02f)), coat_.fabric);
    const float length = std::min(coat_.closing - coat_.hem, 4.2f);
    for (const float y : Steps(coat_.closing - .15f, coat_.closing - length + .1f, 6))
      made_.Add(ground_.Button({0, y}, .055f, .05f), order_.fabric == "denim" ? Gold() : ButtonFabric());
  }

  void Zip() {
    AddCord(ground_.Strap(Upright(0, coat_.closing + .05f, coat_.hem + .03f, 30), .1f, .025f), ZipFabric());
    made_.Add(ground_.Strap({{0, coat_.closing - .05f}, {0, coat_.closing - .35f}}, .06f, .06f), ZipFabric());
  }

  void SlantZip() {
    const Ground::Line line = Curved(Ground::Line{{0, coat_.closing}, {-.12f, coat_.closing - 1}, {-.28f, coat_.hem + .05f}});
    made_.Add(ground_.Strap(line, .1f, .025f), ZipFabric());
  }

  void Toggles() {
    for (const float y : Steps(coat_.closing - .35f, coat_.closing - 3.2f, 4)) {
      for (const float apart : {.05f, -.05f})
        made_.Add(ground_.Seam({{-.36f, y + apart}, {0, y + apart}, {.36f, y + apart}}, .02f, .01f), second_);
      made_.Add(ground_.Strap({{-.13f, y}, {.13f, y}}, .1f, .09f), Plain("wood", ColourOf("#D9C29A")));
    }
  }

  void Frogs() {
    for (const float y : Steps(coat_.closing - .25f, coat_.closing - 3, 4)) {
      for (const float side : {1.f, -1.f})
        made_.Add(ground_.Seam(Curved(Ground::Line{{0, y}, {side * .2f, y + .08f}, {side * .34f, y}, {side * .2f, y - .08f}, {0, y}}, 4),
                               .022f, .01f),
                  TrimOf("silk"));
      made_.Add(ground_.Button({0, y}, .06f, .06f), TrimOf("silk"));
    }
  }

  // ---- pockets
  void FlapPockets() {
    const float y = form_.hip.y + .75f;
    for (const float side : {1.f, -1.f})
      Add([=](float across, float up) -> Vec2 { return {side * (.5f + across * .55f), y - .1f * across + up * .26f}; }, 8, 4, .04f);
  }

  void BreastPocket() {
    Add(
        [this](float across, float up) -> Vec2 {
          return {.5f + across * .28f, form_.bust + .55f + .06f * across + up * .13f};
        },
        5, 3, .03f);
  }

  void PatchPockets() {
    const float y = std::max(form_.hip.y - .5f, coat_.hem + .35f);
    for (const float side : {1.f, -1.f})
      Add([=](float across, float up) -> Vec2 { return {side * (.42f + across * .55f), y + up * .9f}; }, 8, 8, .05f);
  }

  void SlantPockets() {
    const float y = coat_.hem > form_.waist - 1 ? form_.waist + .15f : form_.hip.y + .45f;
    for (const float side : {1.f, -1.f})
      made_.Add(ground_.Strap({{side * .72f, y + .8f}, {side * .8f, y + .4f}, {side * .9f, y}}, .14f, .035f), coat_.fabric);
  }

  void ZipPockets() {
    for (const float side : {1.f, -1.f})
      made_.Add(ground_.Strap({{side * .55f, form_.waist + .95f}, {side * .75f, form_.waist + .55f}, {side * .92f, form_.waist + .2f}},
                              .07f, .03f),
                ZipFabric());
    made_.Add(ground_.Strap({{.35f, form_.bust + .15f}, {.75f, form_.bust + .3f}}, .06f, .03f), ZipFabric());
  }

  void TruckerSeams() {
    const Color colour = order_.fabric == "denim" ? ColourOf("#C88B3E") : order_.secondColour;
    const Fabric thread = Plain("cotton", colour);
    for (const float side : {1.f, -1.f}) {
      const float y = form_.bust + .25f;
      made_.Add(ground_.Seam(Curved(Ground::Line{{side * .1f, y + .42f}, {side * .6f, y + .42f}, {side * 1.15f, y + .42f}}), .013f, .03f),
                thread);
      made_.Add(ground_.Seam(Curved(Ground::Line{{side * .34f, y}, {side * .28f, y - 1}, {side * .22f, coat_.hem + .3f}}, 6), .013f),
                thread);
      made_.Add(ground_.Seam(Curved(Ground::Line{{side * .78f, y}, {side * .62f, y - 1}, {side * .5f, coat_.hem + .3f}}, 6), .013f),
                thread);
      Add(
          [=](float across, float up) -> Vec2 {
            return {side * (.3f + across * .52f), y + up * .42f - .1f * (1 - std::abs(across * 2 - 1)) * (1 - up)};
          },
          7, 5, .035f);
      made_.Add(ground_.Button({side * .56f, y + .06f}, .05f, .06f), Gold());
    }
  }

  // ---- waist, hem and cuffs
  void Belted() {
    const float y = form_.waist + .02f;
    made_.Add(Belt(form_, y, .03f, .3f, &coat_.trunk, .03f), second_);
    const float w = .17f, h = .19f;
    made_.Add(
        ground_.Seam({{-w, y - h}, {0, y - h}, {w, y - h}, {w, y}, {w, y + h}, {0, y + h}, {-w, y + h}, {-w, y}, {-w, y - h}}, .035f, .07f),
        Gold());
    made_.Add(ground_.Strap(Curved(Ground::Line{{.2f, y}, {.3f, y - .5f}, {.36f, y - 1.2f}}, 6), .24f, .06f), second_);
  }

  void Sash() {
    const float y = form_.waist + .05f;
    made_.Add(Belt(form_, y, .08f, .3f, &coat_.trunk, .02f), second_);
    const float thick = IsLong() ? .12f : .06f;  // both ends lie on the facing
    for (const float aside : {.05f, .22f})
      AddCord(ground_.Strap(Curved(Ground::Line{{.1f, y}, {.1f + aside, y - .8f}, {.1f + aside * 1.4f, y - 2.2f}}, 6), .22f, thick),
              second_);
    made_.Add(ground_.Button({.1f, y}, .17f, .21f), second_);
  }

  void HemBand() { made_.Add(Belt(form_, coat_.hem + .15f, .012f, .28f, &coat_.trunk, .025f), coat_.fabric); }

  void WaistCord() { made_.Add(Belt(form_, form_.waist, .015f, .05f, &coat_.trunk, .03f), second_); }

  void Cuffs() { made_.Add(CuffsOf(.28f, .02f).Hemmed(.03f), coat_.fabric); }
  void CuffStraps() {
    Surface strap = CuffsOf(.55f, .025f).Cut([&](const Point& p) { return form_.ArmLength() - .38f - form_.AlongArm(p.skin).length; });
    made_.Add(strap.Hemmed(.03f), second_);
  }

  void Ribs() {
    made_.Add(Belt(form_, coat_.hem + .12f, .04f, .34f, &coat_.trunk, .03f), RibFabric());
    made_.Add(CuffsOf(.34f, .015f).Hemmed(.03f), RibFabric());
  }

  // ---- what makes a jacket somebody's own
  void Badge() {
    if (order_.Has("letter Q")) {
      Ground::Line ring;
      for (const float angle : Steps(0, 2 * Pi, 17))
        ring.push_back({.52f + .15f * std::cos(angle), form_.bust + .55f + .24f * std::sin(angle)});
      made_.Add(ground_.Strap(ring, .09f, .03f), second_);
      made_.Add(ground_.Strap({{.54f, form_.bust + .46f}, {.68f, form_.bust + .28f}}, .09f, .035f), second_);
    }
    if (order_.Has("crest"))
      made_.Add(Decal(ground_, {.78f, form_.bust + .32f}, {.62f, .68f}), MakeFabric("cotton", "crest", order_.secondColour, {}));
    if (!order_.Has("chevron")) return;
    for (const float drop : {0.f, .2f, .4f}) {
      const float y = form_.bust + .75f - drop;
      made_.Add(ground_.Strap({{.3f, y}, {.5f, y - .16f}, {.7f, y}}, .09f, .03f), Gold());
    }
  }

  // ---- for those who work in them
  void Showman() {  // two rows of buttons with braid between them, and shoulders that arrive first
    for (int i = 0; i < 4; ++i) {
      const float y = coat_.closing - .05f - .42f * float(i), wide = .42f - .05f * float(i);
      for (const float apart : {.04f, -.04f})
        made_.Add(ground_.Seam({{-wide, y + apart}, {0, y + apart * .5f}, {wide, y + apart}}, .026f, .015f), Gold());
      for (const float side : {wide, -wide}) made_.Add(ground_.Button({side, y}, .1f, .07f), Gold());
    }
    const Surface cuffs = CuffsOf(.75f, .03f);
    made_.Add(cuffs.Hemmed(.03f), second_);
    for (const float side : {1.f, -1.f}) {
      const auto [place, normal] = form_.OnBody({side * 1.62f, form_.shoulder.y + .6f, .05f}, .3f);
      const Ground::Spot spot{place, Unit(normal + Vec3(0, 1.5f, 0)), form_.WeightsNear(place)};
      Surface board = Pinned(Solid(Ellipse({}, {.42f, .34f}), {.09f, .03f, .04f}), spot);
      made_.pieces.push_back(
          Fluff(board, {.count = 420, .length = .42f, .width = .07f, .fall = {side * .9f, -3, 0}}, Plain("silk", ColourOf("#E0B04A"))));
      made_.Add(std::move(board), Gold());
    }
  }
  void ToolPocket() {  // on the chest, and never empty
    const float y = form_.bust - .15f;
    Add([=](float across, float up) -> Vec2 { return {.3f + across * .6f, y + up * .72f}; }, 7, 7, .05f);
    const char* colours[] = {"#F2C230", "#D2493A", "#F6EEDC"};
    for (int i = 0; i < 3; ++i)
      made_.Add(ground_.Strap(Upright(.4f + .13f * float(i), y + .3f, y + 1.02f + .09f * float(i % 2), 6), .075f, .1f),
                Plain("wood", ColourOf(colours[i])));
  }

  void Add(const std::function<Vec2(float, float)>& place, int columns, int rows, float lift) {
    made_.Add(ground_.Patch(place, columns, rows, lift), coat_.fabric);
  }

  Fabric ButtonFabric() const { return order_.HasAny({"gold", "brass", "silver"}) ? metal_ : TrimOf("satin"); }
  Fabric ZipFabric() const {
    return order_.cut == "parka" ? second_ : Silver();
  }
  Fabric RibFabric() const { return Plain("knit", order_.secondColour); }
  Fabric TrimOf(std::string_view fabric) const {  // seen on the coat, even where both colours are one
    const Color main = order_.mainColour, second = order_.secondColour;
    const float apart = std::abs(main.r - second.r) + std::abs(main.g - second.g) + std::abs(main.b - second.b);
    const Color colour = apart > .2f ? second : main.g > .3f ? Color{main.r * .45f, main.g * .4f, main.b * .4f, 1} : ColourOf("#55525A");
    return Plain(fabric, colour);
  }
};

}  // namespace

Garment CoatDetails(const CutCoat& coat) { return Details(coat).Make().Add(CoatExtras(coat)); }
