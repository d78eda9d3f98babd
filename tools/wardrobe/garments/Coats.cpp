#include "wardrobe/cloth/Ground.h"
#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/Collars.h"

namespace {

// How a kind of coat is built. Lengths in decimetres.
struct Build {
  float ease = .18f, hang = .06f;
  float closing = .55f;       // how far below the neck the front closes
  float lapel = 0;            // width of the folded front
  int rows = 1, buttons = 3;  // none: a zip
  float shoulder = .08f;      // padding
  float flare = .6f;          // of the part below the waist
  float depth = 0, count = 0;  // of quilted chambers
};

Build BuildOf(std::string_view cut) {
  const std::pair<std::string_view, Build> builds[] = {
      {"blazer", {.ease = .15f, .hang = .3f, .closing = 2.9f, .lapel = .62f, .buttons = 2, .shoulder = .13f}},
      {"overcoat", {.hang = .22f, .closing = 2.3f, .lapel = .7f, .shoulder = .12f}},
      {"trench", {.hang = .3f, .closing = 1.7f, .lapel = .8f, .rows = 2, .shoulder = .1f, .flare = 1}},
      {"peacoat", {.hang = .1f, .closing = 1.5f, .lapel = .85f, .rows = 2, .shoulder = .1f}},
      {"biker", {.ease = .14f, .hang = .25f, .closing = 1.5f, .lapel = .8f, .buttons = 0}},
      {"trucker", {.ease = .15f, .hang = .12f, .buttons = 5}},
      {"raincoat", {.ease = .2f, .buttons = 4, .flare = 1.3f}},
      {"duffle", {.ease = .22f, .buttons = 0, .flare = .7f}},
      {"puffer", {.ease = .26f, .buttons = 0, .depth = .13f, .count = 7}},
      {"quilted", {.ease = .16f, .buttons = 4, .depth = .03f, .count = 10}},
      {"bomber", {.ease = .2f, .buttons = 0}},
      {"parka", {.ease = .24f, .buttons = 0}},
  };
  for (const auto& [name, build] : builds)
    if (name == cut) return build;
  return {};
}

class Tailor {
 public:
  Tailor(const DressForm& form, const Order& order)
      : form_(form), order_(order), build_(BuildOf(order.cut)), fabric_(MainFabric(order)), low_(form.neck - build_.closing), top_(form.neck - .06f) {}

  Garment Make() {
    const bool isLong = order_.length != "waist" && order_.length != "hip" && order_.length != "crop";
    hem_ = isLong ? form_.HemHeight(order_.length) : order_.length == "hip" ? form_.crotch + .3f : form_.waist - .25f;
    const Surface shell = Shell();
    const float split = isLong ? form_.waist : hem_;
    cloth_ = Unrolled(form_, Opened(shell).Cut([&](const Point& p) { return p.position.y - split; }), Unrolling::Trunk);
    Surface sewn = cloth_;
    if (const auto sleeves = Sleeves(form_, shell, "long", "round")) sewn.Add(*sleeves);
    coat_.Add(sewn.Hemmed(.06f), fabric_);
    if (isLong) AddTail(shell);
    ground_.emplace(form_, cloth_);
    if (build_.lapel > 0) AddLapels();
    AddFront();
    coat_.covers = Covers();
    return std::move(coat_);
  }

 private:
  // The whole surface, without openings: filled, padded, and away from what is worn below.
  Surface Shell() const {
    Surface shell = Fitted(form_, build_.ease, 12, build_.hang);
    const std::vector<Vec3>& normals = form_.SuitNormals();
    for (std::size_t i = 0; i < shell.points.size(); ++i) {
      Point& point = shell.points[i];
      const Vec3 skin = point.skin;
      const float along = form_.Armhole(skin) > 0 ? -form_.AlongArm(skin).length : skin.y;
      if (build_.depth > 0) point.position += normals[i] * (build_.depth * std::pow(std::abs(std::sin(along * build_.count / 2)), .6f));
      const float near = std::exp(-Square((std::abs(skin.x) - form_.shoulder.x) / .5f) - Square((skin.y - form_.shoulder.y - .35f) / .42f));
      point.position += Vec3(skin.x < 0 ? -.55f : .55f, .8f, 0) * (near * build_.shoulder);
    }
    return shell;
  }

  // How far from the middle the front's edge lies at a height.
  float Opening(float y) const { return OpeningAt(y, low_, top_, build_.lapel > 0 ? .85f : .5f); }
  static float OpeningAt(float y, float low, float top, float power) {
    return y < low ? 0 : .7f * std::pow(std::clamp((y - low) / (top - low), 0.f, 1.2f), power);
  }

  Surface Opened(const Surface& shell) const {
    return shell.Cut([&](const Point& p) { return -form_.Armhole(p.skin); }).Carved([&](const Point& p) {
      const float back = (std::hypot(p.skin.x / .68f, std::max(0.f, form_.neck + .16f - p.skin.y) / .1f) - 1) * .6f;
      if (form_.Front(p.skin) < .4f) return back;
      return p.position.y < low_ ? .2f : std::abs(p.position.x) - Opening(p.position.y);
    });
  }

  void AddTail(const Surface& shell) {
    const ColumnCut cut{.ease = build_.ease + .02f, .slope = build_.hang, .flare = build_.flare, .folds = 7, .depth = .06f, .start = .2f, .rows = 30, .follow = &shell};
    const Surface tail = Column(form_, form_.waist + .02f, hem_, cut);
    coat_.Add(tail.Hemmed(.06f), fabric_, true);
    cloth_.Add(tail);
  }

  void AddLapels() {
    constexpr float Far = 40;  // seen from so far away, angles are distances from the middle
    const Ground front(Shell().Cut([&](const Point& p) { return -form_.Armhole(p.skin) + .3f; }), [](float y) { return Vec3(0, y, -Far); });
    for (const float side : {1.f, -1.f}) {
      const auto place = [&](float across, float up) -> Vec2 {
        const float k = up * .8f, y = low_ + (top_ - low_) * k;
        const float width = build_.lapel * Along({0, .1f, .6f, .7f, .8f}, {.04f, .28f, 1, 1.12f, .9f}, k);
        return {side * (Opening(y) - .03f + across * width) / (Far + 1), y - across * width * (.1f + .35f * SmoothStep(k, .6f, .8f))};
      };
      coat_.Add(front.Patch(place, 6, 22, .05f), fabric_);
    }
    coat_.Add(TurnedCollar(form_, {.lift = build_.ease, .gap = .7f}, .5f, .1f).Hemmed(.02f), fabric_);
  }

  void AddFront() {
    const Fabric metal = TrimFabric(order_);
    Ground::Line line;
    for (const float y : Steps(low_, hem_ + .04f, 30)) line.push_back({build_.rows == 2 ? .45f : .07f, y});
    coat_.Add(ground_->Seam(line, .02f), fabric_);
    const float step = .62f;
    for (int i = 0; i < build_.buttons; ++i)
      for (int row = 0; row < build_.rows; ++row)
        coat_.Add(ground_->Button({build_.rows == 2 ? (row == 0 ? .34f : -.34f) : 0, low_ - .15f - step * float(i)}, .075f), metal);
  }

  Garment::Cover Covers() const {
    // Below the waist nothing is hidden: a skirt that is wider than the coat lies over it, and meets it in a clean line.
    const auto whole = UnderBodice(form_, "mandarin", std::max(hem_, form_.waist - .9f), "long");
    return [whole, form = &form_, low = low_, top = top_, power = build_.lapel > 0 ? .85f : .5f](Vec3 p) {
      const bool isFront = p.y > low - .05f && p.z > form->Centre(p.y);
      return std::min({whole(p), isFront ? std::abs(p.x) - OpeningAt(p.y, low, top, power) - .05f : 1, form->neck - .12f - p.y});
    };
  }

  const DressForm& form_;
  const Order& order_;
  const Build build_;
  const Fabric fabric_;
  const float low_, top_;  // where the front closes, and where it begins
  float hem_ = 0;
  Garment coat_;
  Surface cloth_;  // of the trunk, with what hangs below
  std::optional<Ground> ground_;
};

Garment MakeCoat(const DressForm& form, const Order& order) { return Tailor(form, order).Make(); }

const Makes coats({7}, MakeCoat);

}  // namespace
