#include "wardrobe/garments/Details.h"

#include "wardrobe/cloth/Ground.h"
#include "wardrobe/garments/Collars.h"
#include "wardrobe/garments/Trims.h"

namespace {

class Seamstress {
 public:
  Seamstress(Upper& upper, const DressForm& form, const Order& order, LowerEdge edge)
      : upper_(upper),
        form_(form),
        order_(order),
        edge_(edge),
        ease_(FitOf(order.cut).ease),
        fabric_(MainFabric(order)),
        second_(TrimFabric(order)),
        ground_(form, upper.cloth) {
    for (const Point& point : upper.cloth.points) low_ = std::min(low_, point.position.y);
  }

  void Sew() {
    AddCollar();
    AddFront();
    if (order_.fabric == "knit" || order_.cut == "hoodie" || order_.cut == "onesie") AddRibs();
    else if (order_.neckline == "collar" && (order_.sleeve == "long" || order_.sleeve == "elbow"))
      AddCuffs(order_.Has("rolled") ? .045f : .014f, .32f, fabric_);
    if (order_.Has("piping")) AddCuffs(.016f, .34f, second_), AddCuffs(.03f, .27f, fabric_);
  }

 private:
  Garment& Add(Surface surface, const Fabric& fabric) { return upper_.garment.Add(std::move(surface), fabric); }

  void AddCollar() {
    const bool isWhite = order_.Has("white collar");
    const Fabric fabric = isWhite ? second_ : fabric_;
    if (order_.neckline == "collar") {
      const Surface collar = TurnedCollar(form_, {.lift = .05f, .gap = .1f}, isWhite ? .5f : .36f, .3f);
      Add(collar.Hemmed(.02f), fabric);
      if (order_.Has("piping")) Add(Cord(form_, RimOf(collar), .02f, 5), second_);
    }
    if (order_.neckline == "mandarin") Add(StandCollar(form_, {.lift = .05f, .gap = .1f}, .36f, .02f), fabric);
    if (order_.neckline == "turtle") Add(RolledCollar(form_, .03f), fabric);
    if (order_.neckline == "hood") upper_.garment.pieces.push_back(HoodDown(form_, {.lift = ease_, .gap = .05f}, fabric));
  }

  // Where the front closes, from the neck down; none for what is pulled over the head.
  std::optional<float> Closing() const {
    if (order_.cut == "polo") return form_.bust + .25f;
    const bool isOpen = order_.cut == "shirt" || order_.cut == "cardigan" || (order_.cut == "vest" && order_.fabric != "knit");
    const bool hasButtons = order_.HasAny({"button", "snaps", "toggles", "closures"}) && !order_.HasAny({"shoulder", "giant"});
    return isOpen || hasButtons || order_.neckline == "collar" ? std::optional(low_) : std::nullopt;
  }

  float TopOfFront() const { return form_.neck - (order_.neckline == "v" ? 1.95f : order_.neckline == "mandarin" ? .1f : .56f); }
  // The ribs around the neck of a cardigan run on down its front.
  bool HasKnittedBand() const { return order_.cut == "cardigan" && order_.neckline == "v" && order_.fabric == "knit"; }

  void AddFront() {
    const auto end = Closing();
    if (!end) return;
    const float top = TopOfFront();
    if (!HasKnittedBand()) Add(ground_.Strap(Upright(0, *end + .02f, top, 24), .2f, .015f), fabric_);
    if (order_.Has("concealed")) return;
    const float radius = order_.cut == "cardigan" ? .065f : .042f, step = order_.cut == "polo" ? .36f : .58f;
    for (float y = top - .12f; y > *end + .15f; y -= step) Add(ground_.Button({0, y}, radius), second_);
  }

  // Another layer over a part of the cloth.
  Surface Over(const Surface& cloth, const Surface::Level& where, float lift) const {
    Surface layer = cloth.Cut(where);
    layer.MoveOut(lift);
    return layer;
  }

  // Below a band there is no cloth: as soon as a belt or a coat presses both, it would come through.
  void CutAway(const Surface::Level& keep) {
    Surface& cloth = upper_.garment.pieces.front().surface;
    cloth = cloth.Cut(keep);
  }
  void CutAwayFront() {
    CutAway([&](const Point& p) { return std::max(Neckline(form_, order_.neckline, p.skin) - .13f, p.position.y - TopOfFront()); });
  }

  void AddRibbedHem(const Fabric& rib) {
    constexpr float High = .4f;
    Add(Over(upper_.cloth, [&](const Point& p) { return low_ + High - p.position.y; }, .045f).Hemmed(.045f), rib);
    CutAway([&](const Point& p) { return std::max(SleeveSeam(form_, p.skin), p.position.y - low_ - High); });
  }

  void AddRibs() {
    const Fabric rib = Plain("rib", order_.secondColour);
    if (edge_ == LowerEdge::Hemmed && order_.length != "waist") AddRibbedHem(rib);
    if (order_.neckline == "round" || order_.neckline == "v")
      Add(Over(upper_.cloth, [&](const Point& p) { return .16f - Neckline(form_, order_.neckline, p.skin); }, .02f), rib);
    if (HasKnittedBand()) CutAwayFront();
    AddCuffs(.02f, .4f, rib);
  }

  void AddCuffs(float lift, float width, const Fabric& fabric) {
    float end = 0;
    for (const Point& point : upper_.sleeves.points) end = std::max(end, form_.AlongArm(point.skin).length);
    if (end > 0)
      Add(Over(upper_.sleeves, [&](const Point& p) { return form_.AlongArm(p.skin).length - end + width; }, lift).Hemmed(lift), fabric);
  }

  Upper& upper_;
  const DressForm& form_;
  const Order& order_;
  const LowerEdge edge_;
  const float ease_;
  const Fabric fabric_, second_;
  const Ground ground_;
  float low_ = 99;
};

}  // namespace

void AddDetails(Upper& upper, const DressForm& form, const Order& order, LowerEdge edge) {
  Seamstress(upper, form, order, edge).Sew();
  upper.garment.Add(TrimsOf(upper, form, order));
}
