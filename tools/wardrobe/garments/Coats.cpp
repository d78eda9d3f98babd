#include "wardrobe/cloth/Fluff.h"
#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/CoatDetails.h"
#include "wardrobe/garments/Collars.h"

namespace {

// How a kind of coat is built. Lengths in decimetres.
struct Build {
  float ease = .18f, hang = .06f;
  float closing = .5f;         // how far below the neck the front closes
  float lapel = 0;             // width of the folded front
  float shoulder = .08f;       // padding
  float flare = .6f;           // of the part below the waist
  float depth = 0, count = 0;  // of quilted chambers
};

Build BuildOf(const Order& order) {
  const std::pair<std::string_view, Build> builds[] = {
      {"blazer", {.ease = .15f, .hang = .3f, .closing = 2.9f, .lapel = .62f, .shoulder = .13f}},
      {"overcoat", {.hang = .22f, .closing = 2.3f, .lapel = .7f, .shoulder = .12f, .flare = 1.25f}},
      {"trench", {.hang = .3f, .closing = 1.7f, .lapel = .8f, .shoulder = .1f, .flare = 1.35f}},
      {"peacoat", {.hang = .1f, .closing = 1.6f, .lapel = .85f, .shoulder = .1f}},
      {"biker", {.ease = .14f, .hang = .25f, .closing = 1.9f, .lapel = .8f}},
      {"trucker", {.ease = .15f, .hang = .12f}},
      {"raincoat", {.ease = order.fabric == "film" ? .27f : .2f, .flare = 1.3f}},  // clear, it shows what touches it
      {"duffle", {.ease = .22f, .flare = .7f}},
      {"puffer", {.ease = .2f, .depth = .13f, .count = 7}},
      {"quilted", {.ease = .16f, .depth = .03f, .count = 10}},
      {"bomber", {.ease = .2f}},
      {"parka", {.ease = .22f}},
      {"robe", {.ease = .12f, .hang = .25f, .closing = 2.6f, .lapel = .45f, .shoulder = 0, .flare = .9f}},
      {"bolero", {.ease = .19f, .hang = .2f, .closing = 2.6f}},
      {"tailcoat", {.ease = .13f, .hang = .32f, .closing = 2.2f, .lapel = .7f, .shoulder = .16f, .flare = .9f}},
      {"work", {.ease = .19f, .hang = .05f}},
  };
  for (const auto& [name, build] : builds)
    if (name == order.cut) return build;
  return {};
}

// Where the front lies open: a curve from the point where it closes to the sides of the neck.
struct Front {
  float low = 0, top = 0, power = .5f;
  float At(float y) const { return y < low ? 0 : .7f * std::pow(std::clamp((y - low) / (top - low), 0.f, 1.2f), power); }
};

class Tailor {
 public:
  Tailor(const DressForm& form, const Order& order)
      : form_(form), order_(order), build_(BuildOf(order)), fabric_(MainFabric(order)),
        front_{form.neck - build_.closing, form.neck - .06f, build_.lapel > 0 || order.cut == "bolero" ? .85f : .5f}, shell_(Shell()) {}

  Garment Make() {
    const bool isLong = order_.length != "waist" && order_.length != "hip" && order_.length != "crop";
    hem_ = isLong                   ? form_.HemHeight(order_.length)
           : order_.length == "hip" ? form_.crotch + .3f
           : order_.cut == "bolero" ? form_.bust - .9f
                                    : form_.waist - .25f;
    const float split = isLong ? form_.waist : hem_;
    trunk_ = Unrolled(form_, Opened().Cut([&](const Point& p) { return p.position.y - split; }), Unrolling::Trunk);
    const Surface sleeves = Sleeves(form_, shell_, "long", "round").value_or(Surface());
    AddCloth(sleeves);
    if (isLong) AddTail();
    AddCollar();
    coat_.Add(CoatDetails({form_, order_, trunk_, sleeves, fabric_, front_.low, hem_}));
    if (order_.Has("capelet")) AddCapelet();
    if (!fabric_.isSheer) coat_.covers = Covers();
    coat_.presses = order_.cut == "tailcoat";  // on a skirt, behind
    return std::move(coat_);
  }

 private:
  // The whole surface, without openings: filled, padded, and away from what is worn below.
  Surface Shell() const {
    Surface shell = Fitted(form_, build_.ease, 12, build_.hang);
    const std::vector<Vec3> normals = shell.Normals();
    for (std::size_t i = 0; i < shell.points.size(); ++i) {
      Point& point = shell.points[i];
      const Vec3 skin = point.skin;
      const float along = form_.Armhole(skin) > 0 ? -form_.AlongArm(skin).length : skin.y;
      if (build_.depth > 0) point.position += normals[i] * (build_.depth * std::pow(std::abs(std::sin(along * build_.count / 2)), .6f));
    }
    RaiseShoulders(form_, shell, build_.shoulder);
    return shell;
  }

  Surface Opened() const {
    const float edge = build_.lapel > 0 && !order_.Has("facing") ? .035f : 0;  // as far as its lapels: both are one edge
    return shell_.Cut([&](const Point& p) { return -SleeveSeam(form_, p.skin); }).Carved([&](const Point& p) {
      const float back = (std::hypot(p.skin.x / .68f, std::max(0.f, form_.neck + .16f - p.skin.y) / .1f) - 1) * .6f;
      const float ahead = p.position.y < front_.low ? .2f : std::abs(p.position.x) - front_.At(p.position.y) + edge;
      return Lerp(back, ahead, SmoothStep(form_.Front(p.skin), .25f, .6f));
    });
  }

  void AddCloth(const Surface& sleeves) {
    const bool hasOtherSleeves = order_.Has("letter");  // as college jackets do
    Surface sewn = trunk_;
    if (order_.cut == "bomber")  // its ribs take the place of cloth, which would come through them below a scarf
      sewn = sewn.Cut([&](const Point& p) { return p.position.y - hem_ - .25f; });
    if (!hasOtherSleeves) sewn.Add(sleeves);
    else coat_.Add(sleeves.Hemmed(.06f), Plain("leather", order_.secondColour));
    coat_.Add(sewn.Hemmed(.06f), fabric_);
    AddFluff(sewn, false);
  }

  void AddFluff(const Surface& cloth, bool hangs) {
    if (order_.fabric != "feather" && order_.fabric != "fur") return;
    const Barbs plumes{.count = 2100, .length = .44f, .width = .22f},  // fewer have to cover a long coat
        fine{.count = order_.cut == "bolero" ? 5200 : 2900, .length = .24f, .width = .12f};
    coat_.pieces.push_back(Fluff(cloth, order_.fabric == "feather" && hem_ < form_.crotch ? plumes : fine, fabric_, hangs));
  }

  void AddTail() {
    const ColumnCut cut{.ease = build_.ease + .02f,
                        .slope = std::min(build_.hang, .1f),  // drawn in below her seat, it would look stained there
                        .flare = build_.flare,
                        .folds = 7,
                        .depth = .06f,
                        .start = .2f,
                        .rows = 30,
                        .follow = &shell_};
    Surface tail = Column(form_, form_.waist + .02f, hem_, cut);
    if (order_.cut == "tailcoat")  // cut away in front, and open behind
      tail = tail.Carved([](const Point& p) {
        const float side = std::abs(p.angle);
        return std::min(side - .45f - 1.75f * SmoothStep(p.along, -.06f, .34f) - .78f * p.along, p.along < .3f ? .2f : Pi - .012f - side);
      });
    coat_.Add(tail.Hemmed(.06f), fabric_, true);
    if (order_.cut == "tailcoat") {
      Surface lining = tail.Cut([](const Point& p) { return p.along - .06f; });
      lining.MoveOut(-.08f);
      coat_.Add(std::move(lining), Plain("satin", order_.secondColour), true);
    }
    AddFluff(tail, true);
    trunk_.Add(tail);
  }

  void AddCollar() {
    const Collar collar{.lift = build_.ease, .gap = .12f};
    if (build_.lapel > 0) AddLapels();
    else if (order_.neckline == "hood") coat_.pieces.push_back(HoodDown(form_, collar, fabric_));
    else if (order_.neckline == "collar") coat_.Add(TurnedCollar(form_, collar, .5f, .2f).Hemmed(.02f), fabric_);
    else if (order_.neckline == "mandarin") coat_.Add(StandCollar(form_, collar, .38f), fabric_);
    else if (order_.cut == "puffer") coat_.Add(StandCollar(form_, collar, .5f, .14f), fabric_);
    else if (order_.cut == "bomber") coat_.Add(StandCollar(form_, collar, .26f, .08f), Plain("knit", order_.secondColour));
  }

  // The front folds back. A shawl collar goes down to where it closes, others end above the notch of a lapel.
  void AddLapels() {
    const bool isShawl = order_.cut == "robe";
    const Fabric facing = order_.Has("facing") ? MakeFabric(order_.fabric, "plain", order_.secondColour, {}) : fabric_;
    const Ground front(shell_.Cut([&](const Point& p) { return -form_.Armhole(p.skin) + .3f; }),
                       [](float y) { return Vec3(0, y, 1 - Far); });
    if (!isShawl) AddLapel(front, facing, 1), AddLapel(front, facing, -1);
    const Mould cloth(shell_);
    Collar collar{.lift = .03f, .isShawl = isShawl, .over = &cloth};
    for (const float y : Steps(front_.top - .1f, Lerp(front_.low, front_.top, isShawl ? .02f : .72f), isShawl ? 26 : 9))
      collar.front.push_back(front.At({front_.At(y) / Far, y}).position);
    const Surface turned = TurnedCollar(form_, collar, .5f, 0);
    coat_.Add(turned.Hemmed(.04f), facing);
    if (order_.Has("piping")) coat_.Add(Cord(form_, RimOf(turned), .02f, 5), Plain("satin", order_.secondColour));
  }

  void AddLapel(const Ground& front, const Fabric& facing, float side) {
    const auto place = [&](float across, float up) -> Vec2 {
      const float k = up * .77f, y = front_.low + (front_.top - front_.low) * k;
      const float width = build_.lapel * Along({0, .1f, .6f, .7f, .8f}, {.04f, .28f, 1, 1.12f, .9f}, k);
      return {side * (front_.At(y) - .03f + across * width) / Far, y - across * width * (.1f + .35f * SmoothStep(k, .6f, .8f))};
    };
    Surface lapel = front.Patch(place, 6, 30, .06f);
    for (Point& point : lapel.points) point.uv = point.position.Flat();
    coat_.Add(lapel, facing);
  }

  void AddCapelet() {  // over shoulders and upper arms
    Surface cape = shell_.Cut([&](const Point& p) { return std::min(p.skin.y - form_.bust + .1f, 2.2f - form_.AlongArm(p.skin).length); })
                       .Carved([&](const Point& p) {
                         return std::abs(p.skin.x) - (form_.Front(p.skin) > .4f ? .25f + .5f * std::max(0.f, p.skin.y - form_.bust)
                                                      : p.skin.y > form_.neck   ? .7f
                                                                                : 0);
                       });
    cape.MoveOut(.1f);
    coat_.Add(Unrolled(form_, cape, Unrolling::Trunk).Hemmed(.05f), fabric_);
  }

  Garment::Cover Covers() const {
    const float end = order_.cut == "tailcoat" ? form_.waist : hem_ + (hem_ < form_.crotch ? .2f : .1f);
    const auto whole = UnderBodice(form_, "mandarin", end, "long");
    constexpr float Inside = .25f;  // an open front stands off, and one looks in below its edges
    return [whole, form = &form_, front = front_](Vec3 p) {
      const bool isFront = p.y > front.low - Inside && p.z > form->Centre(p.y);
      return std::min({whole(p), isFront ? std::abs(p.x) - front.At(p.y) - Inside : 1, form->neck - .12f - p.y});
    };
  }

  static constexpr float Far = 41;  // from the chest: seen from there, angles are distances from the middle

  const DressForm& form_;
  const Order& order_;
  const Build build_;
  const Fabric fabric_;
  const Front front_;
  const Surface shell_;
  float hem_ = 0;
  Garment coat_;
  Surface trunk_;  // with what hangs below
};

Garment MakeCape(const DressForm& form, const Order& order);

Garment MakeCoat(const DressForm& form, const Order& order) {
  return order.cut == "cape" ? MakeCape(form, order) : Tailor(form, order).Make();
}

const Makes coats({7}, MakeCoat);

// ---- capes: they lie on the shoulders and fall behind the arms

// Half a column around her back. `k` grows from the shoulders to the hem. A lining meets the cloth at the edges, and hangs close to her
// in the middle: hair draws in the cloth there, and would draw it through the lining.
Surface Cloak(float top, float hem, float lift, bool isLining = false) {
  constexpr int Columns = 91, Rows = 26;
  std::vector<Point> points;
  for (const float k : Steps(0, 1, Rows))
    for (const float side : Steps(-1, 1, Columns)) {
      const float reach = Lerp(1.2f, 1.55f, k), angle = Pi + side * reach;  // behind her is Pi
      const float close = isLining ? (1 - std::abs(side * side * side)) * (1 - SmoothStep(k, .35f, .65f)) : 0;
      const float y = top + (hem - top) * k, wide = Lerp(1.75f, 3.1f, std::pow(k, .7f)) - .35f * close,
                  loose = .95f + .43f * std::pow(top - y, .8f),  // room for a hand on her back, and for a step
                  deep = Lerp(loose, .7f, close);
      const float fold = 1 + .08f * SmoothStep(k, 0, .5f) * (1 + std::cos(side * 22));  // outward, away from her legs
      const float off = lift * Lerp(1, .4f, SmoothStep(std::abs(side), .9f, 1));  // closest at the edges
      const Vec3 place(std::sin(angle) * (wide + off) * fold, y, std::cos(angle) * (deep + off) * fold + .1f);
      const float hangs = SmoothStep(k, .05f, .45f);
      points.push_back({.position = place, .skin = place, .uv = {side * 3.4f, y}, .along = k, .angle = side,
                        .weights = (OnlyBone("Bip01 Spine3") * (1 - hangs)).Add(OnlyBone("Upright"), hangs)});
    }
  Surface cloak = Grid(std::move(points), Rows);
  cloak.FaceAlong([](const Point& p) { return Vec3(p.position.x, 0, p.position.z); });
  return cloak;
}

// Gold fringe along the hem and over the shoulders, as curtains have it.
void AddBullion(Garment& cape, const Surface& yoke, float hem, const Order& order) {
  const Fabric gold = Plain("silk", order.secondColour);
  const Barbs threads{.count = 1500, .length = .5f, .width = .08f, .fall = {0, -5, 0}};
  const float low = std::ranges::min_element(yoke.points, {}, [](const Point& p) { return p.position.y; })->position.y;
  Surface shoulders = yoke.Cut([&](const Point& p) { return low + .34f - p.position.y; });
  shoulders.MoveOut(.05f);
  cape.pieces.push_back(Fluff(shoulders, threads, gold));
  const Surface edge = Cloak(hem + 3, hem, .12f).Cut([&](const Point& p) { return hem + .75f - p.position.y; });
  cape.pieces.push_back(Fluff(edge, {.count = 2400, .length = .62f, .width = .11f, .fall = threads.fall}, gold, true));
}

Garment MakeCape(const DressForm& form, const Order& order) {
  const Fabric fabric = MainFabric(order);
  const float ease = .34f, top = form.bust + .9f, hem = form.HemHeight(order.length);
  Surface yoke =
      Fitted(form, ease, 14, .06f)
          .Cut([&](const Point& p) { return std::min(p.skin.y - top + .1f, .75f - form.Armhole(p.skin)); })
          .Carved([&](const Point& p) {
            const float behind = p.skin.y > form.neck ? .7f * SmoothStep(p.skin.y, form.neck, form.neck + .2f) : -.2f;
            const float ahead = std::max(.3f + .35f * (form.neck - p.skin.y), Front{form.neck - .5f, form.neck - .06f}.At(p.skin.y));
            return std::abs(p.skin.x) - Lerp(behind, ahead, form.Front(p.skin));
          });
  for (Point& point : yoke.points) point.weights = WithoutArms(point.weights);
  const auto onHerBack = [&form](Vec3 p) {  // where long hair draws it in
    return form.Front(p) > .3f ? -1 : std::min({.95f - std::abs(p.x), form.bust + 1 - p.y, p.y - form.waist + 1.8f});
  };
  Garment cape{.covers = onHerBack, .isOpen = true, .presses = true};
  cape.Add(Unrolled(form, yoke, Unrolling::Trunk).Hemmed(.05f), fabric);
  cape.Add(Cloak(top + .2f, hem, 0).Hemmed(.05f), fabric, true);
  if (order.Has("bullion")) AddBullion(cape, yoke, hem, order);
  if (order.Has("lining")) cape.Add(Cloak(top + .2f, hem + .03f, -.5f, true), Plain("silk", order.secondColour), true);
  const Collar collar{.lift = ease, .gap = .3f};
  if (order.Has("hood")) {
    const Fabric fur = Plain("fur", order.mainColour);
    const Piece hood = HoodDown(form, collar, fur);
    cape.pieces.push_back(hood);
    cape.pieces.push_back(Fluff(hood.surface, {.count = 1800, .length = .22f, .width = .1f}, fur));
    cape.pieces.back().root = hood.root;
  } else {
    cape.Add(StandCollar(form, collar, order.neckline == "mandarin" ? .42f : .2f), fabric);
  }
  Path chain;
  for (const float x : Steps(-.8f, .8f, 17)) chain.push_back(form.OnBody({x, form.neck - .48f + .25f * x * x, 2}, ease + .02f).position);
  cape.Add(Cord(form, chain, .03f, 5), TrimFabric(order));
  cape.Add(Lathe(form, {{.001f, .05f}, {.1f, .04f}, {.12f, 0}, {.1f, -.04f}, {.001f, -.05f}},
                 {.centre = form.OnBody({0, form.neck - .48f, 2}, ease + .03f).position,
                  .turn = Quaternion::FromAxis({1, 0, 0}, 90),
                  .sides = 16}),
           TrimFabric(order));
  return cape;
}

}  // namespace
