#include "wardrobe/cloth/Solids.h"
#include "wardrobe/hair/Locks.h"

namespace {

struct Knot {
  Vec3 place;  // on the neutral head
  float size = 0;
};

class Hairdresser {
 public:
  Hairdresser(const DressForm& form, const Order& order)
      : order_(order), scalp_(form), loose_(scalp_), combed_(scalp_), coils_(scalp_), thinCoils_(scalp_), braids_(scalp_), cuffs_(scalp_) {}

  Garment Make() {
    Style();
    if (order_.fringe == "full" && order_.cut != "pixie") AddFringe();
    const bool hasTips = order_.pattern == "ombre" || Is({"layered", "side", "wolfcut"});
    const Color tips = hasTips ? order_.secondColour : order_.mainColour;
    Garment garment{.presses = true};
    combed_.AddTo(garment, CombedHair(order_.mainColour, order_.mainColour));
    loose_.AddTo(garment, LooseHair(order_.mainColour, tips));
    coils_.AddTo(garment, Coils(order_.mainColour, false));
    thinCoils_.AddTo(garment, Coils(order_.mainColour, true));
    braids_.AddTo(garment, Braided(order_.mainColour));
    cuffs_.AddTo(garment, TrimFabric(order_));
    if (hidesEars_) garment.covers = Ears();
    return garment;
  }

 private:
  bool Is(std::initializer_list<std::string_view> cuts) const { return std::ranges::find(cuts, order_.cut) != cuts.end(); }

  Garment::Cover Ears() const {
    return [low = scalp_.Height(6.8f), high = scalp_.Height(7.7f)](Vec3 p) {
      return p.y > low && p.y < high && p.z < .6f ? std::abs(p.x) - Lerp(.74f, .85f, (p.y - low) / (high - low)) : -1;
    };
  }

  void Style() {
    static const std::map<std::string_view, Knot> knots = {{"bun", {{0, 8.22f, -.50f}, .42f}}, {"chignon", {{0, 7.12f, -.62f}, .40f}}, {"topknot", {{0, 8.42f, -.15f}, .34f}},
                                                           {"beehive", {{0, 8.36f, -.22f}, .66f}}, {"crownbraid", {{0, 7.05f, -.62f}, .24f}}, {"wings", {{0, 8.30f, -.30f}, .50f}}};
    if (const auto knot = knots.find(order_.cut); knot != knots.end()) AddBun(knot->second);
    else if (Is({"ponytail"})) AddPonytail();
    else if (Is({"pigtails", "fishtail"})) AddPlaits();
    else if (Is({"afro"})) AddAfro();
    else if (Is({"puff"})) AddPuff();
    else if (Is({"pixie"})) AddPixie();
    else if (Is({"slickback", "cornrows"})) AddBack();
    else AddLong();
    if (Is({"crownbraid"})) AddGarland(-180, 180, 8.02f, .12f);
    if (Is({"waterfallbraid"})) AddGarland(50, 310, 7.76f, .20f);
  }

  float Tips() const {
    if (order_.cut == "bob") return order_.length == "chin" ? 6.12f : 5.86f;
    return order_.length == "waist" ? 2.4f : order_.length == "long" ? 3.8f : order_.length == "medium" ? 4.9f : 6.12f;
  }

  void AddCap(float back = 0, bool isCombed = false) {
    Surface cap = scalp_.Cap(back);
    for (Point& point : cap.points) {
      const float around = std::abs(std::atan2(point.skin.x, point.skin.z - .35f));
      point.uv = {isCombed ? around * .4f + point.skin.y : around * 1.1f, Roots - std::clamp(point.along, 0.f, .9f)};
    }
    combed_.AddSheet(cap, [&](Vec3 p) { return scalp_.Outward(p); });
  }

  // ---- from a parting down
  static constexpr float Behind = .31f;  // the shoulder, from here on along the parting

  void AddLong() {
    hidesEars_ = !Is({"boxbraids"});
    AddCap(.07f);
    for (const float side : {-1.f, 1.f}) {
      if (Is({"boxbraids"})) {
        AddBraids(side, .05f, 13, 14, 3);
        AddBraids(side, .10f, 17, 20, 4);
        continue;
      }
      AddCurtain(side, 0, Behind - .001f);
      AddCurtain(side, Behind, 1);
      AddLocks(side, .13f, .10f, 9);
      AddLocks(side, .20f, .14f, 7);
    }
  }

  // Over the rest, from a place along the parting on.
  void AddLocks(float side, float from, float lift, int count) {
    const auto width = [tip = Is({"bob"}) ? 1 : .40f](float t) { return .34f * Along({0, .15f, .55f, .85f, 1}, {.55f, 1, 1.15f, 1.05f, tip}, t); };
    for (const float k : Steps(from, .96f, count)) loose_.AddStrip(Waved(Fallen(side, k, lift), k), width, -.12f * side, order_.fabric == "curly" ? 40 : 24);
  }

  void AddBraids(float side, float lift, int count, int places, int sides) {
    for (const float k : Steps(0, 1, count)) {
      const Path path = Even(Fallen(side, k, lift), places);
      braids_.AddBraid(path, .052f, sides);
      if (order_.Has("cuffs") && sides > 3) AddCuff(path, .70f + .20f * std::sin(k * 50));
    }
  }

  void AddCuff(const Path& braid, float far) {
    const std::size_t at = std::size_t(far * float(braid.size() - 1));
    const Vec3 start = braid[at], along = Unit(braid[at + 1] - start);
    cuffs_.AddRope({start, start + along * .12f}, [](float) { return .066f; }, 6);
  }

  // All that falls on one side before the shoulder, or behind it, as one piece. It lies close to the forehead.
  void AddCurtain(float side, float from, float to) {
    const bool isCurly = order_.fabric == "curly";
    std::vector<Path> paths;
    for (const float k : Steps(from, to, 5 + int((to - from) * (isCurly ? 14 : 24)))) {
      const Path path = Even(Curved(Waved(Fallen(side, k, .03f + .03f * SmoothStep(k, 0, .1f)), k), 4), 201);
      Path& rows = paths.emplace_back();  // more of them on the head, which is round
      for (const float t : Steps(0, 1, isCurly ? 52 : 32)) rows.push_back(path[std::size_t(200 * std::pow(t, isCurly ? 1.1f : 1.5f))]);
    }
    loose_.AddShell(paths, (to - from) * 3.5f);
  }

  // Than in front, where it is longest. No two locks end at the same height.
  static float ShorterInBob(float k, float lift) { return .07f * k + (lift > .08f ? .035f * std::sin(k * 41) : 0); }

  // One strand of a half of the head; k runs along the parting, from the forehead to the crown.
  Path Fallen(float side, float k, float lift) const {
    const float rise = Along({0, .12f, .5f, 1}, {28, 40, 84, 116}, k) * Pi / 180, part = (order_.fringe == "side" ? 24.f : 4.f) * Pi / 180;
    const Vec3 start = Unit({std::sin(part), std::cos(part) * std::sin(rise), std::cos(rise) * std::cos(part)});
    const float around = 50 + 130 * std::pow(k, .95f);
    const Scalp::Bow bow{.over = .5f * std::pow(1 - k, 1.5f), .lift = lift, .start = .028f / lift};
    Path path = scalp_.Arc(start, Scalp::Direction(side * around, Along({0, .3f, 1}, {-6, -4, -10}, k)), bow);
    const Vec3 last = path.back();
    const bool isBefore = around < 92;  // the shoulder
    const float tip = scalp_.Height(Tips()) + (Is({"bob"}) ? ShorterInBob(k, lift) : isBefore ? .5f * Square((around - 71) / 21) : .3f * std::cos(k * Pi));
    const float shoulder = scalp_.Height(5.62f);
    const Vec3 lane = isBefore ? Vec3(side * Along({50, 92}, {.62f, 1.02f}, around), 0, Along({50, 92}, {1.05f, .95f}, around))
                               : Vec3(side * Along({92, 180}, {1.05f, 0}, around), 0, Along({92, 130}, {-.62f, -.80f}, around));
    const Vec3 gathered = isBefore ? Vec3(side * .78f, 0, 1.04f) : lane * Vec3(.45f, 1, 1);
    for (const float t : Steps(1 / 30.f, 1, 30)) {
      const float y = Lerp(last.y, tip, t);
      const Vec3 curled(last.x * .8f, 0, Lerp(last.z, scalp_.Centre().z, .2f));
      const float s = Is({"bob"}) ? std::pow(t, 2.6f) : SmoothStep((last.y - y) / std::max(.3f, last.y - shoulder), .30f, 1);
      const Vec3 at = Lerp(last, Is({"bob"}) ? curled : Lerp(lane, gathered, .70f * SmoothStep(t, .45f, 1)), s);
      path.push_back({at.x, y, at.z});
    }
    const float chest = scalp_.Height(5.4f), neck = scalp_.Height(5.9f);
    return scalp_.Draped(Even(path, 44), [&](Vec3 p) { return lift + .29f * (1 - SmoothStep(p.y, chest, neck)); });
  }

  // Soft waves that neighbours share.
  Path Waved(Path path, float k) const {
    const auto [size, turns] = order_.fabric == "wavy" ? Vec2(.11f, 3) : order_.fabric == "curly" ? Vec2(.10f, 6.5f) : Vec2(0, 0);
    if (size == 0) return path;
    const Path straight = path;
    for (std::size_t i = 0; i < path.size(); ++i) {
      const float t = float(i) / float(path.size() - 1), a = 2 * Pi * turns * t + k * 1.6f, grown = SmoothStep(t, .25f, .6f) * size;
      const Vec3 out = scalp_.Outward(straight[i]), across = Unit(Cross({0, -1, 0}, out));
      path[i] += across * (std::sin(a) * grown) + out * ((std::cos(a) * .5f + .5f) * grown);
    }
    return path;
  }

  void AddFringe() {
    const bool isBetween = Is({"pigtails"});  // it comes out of combed hair, and nothing falls beside it
    std::vector<Path> paths;
    for (const float a : Steps(-1, 1, 25)) {
      const float angle = a * (isBetween ? 33 : 40) * Pi / 180;
      const Vec3 brow = scalp_.OnHead({std::sin(angle) * .95f, 7.42f - .20f * std::pow(std::abs(a), 2.4f), .35f + std::cos(angle) * .98f});
      paths.push_back(scalp_.Arc(Scalp::Direction(a * 62, 86 - 16 * a * a), scalp_.Toward(brow), {.lift = .15f, .start = isBetween ? .45f : .75f, .steps = 14}));
    }
    loose_.AddShell(paths, 2);
  }

  // ---- combed back
  // From all around the hairline to a knot. With two of them each half of the head goes to its own.
  Vec3 AddSwept(Vec3 knot, bool isBoth = false) {
    AddCap(.12f, true);
    const Vec3 goal = scalp_.OnHead(knot);
    if (isBoth) AddCombed(0, 180, goal), AddCombed(-180, 0, goal * Vec3(-1, 1, 1));
    else AddCombed(-180, 180, goal);
    return scalp_.On(scalp_.Toward(goal), .10f);
  }

  void AddCombed(float from, float to, Vec3 knot) {  // degrees around the hairline
    const Vec3 end = scalp_.Toward(knot);
    std::vector<Path> paths;
    for (const float degrees : Steps(from, to, int((to - from) / 3) + 1)) {
      const float a = degrees * Pi / 180;
      const Vec3 root = scalp_.Toward(scalp_.OnHead({std::sin(a) * .74f, Scalp::HairlineAt(degrees) + .01f, .35f + std::cos(a) * .93f}));
      const float over = std::clamp(root.z * 1.5f, 0.f, 2.f) * std::clamp(1 - end.y, 0.f, 1.3f);
      paths.push_back(scalp_.Arc(root, end, {.over = over, .lift = .075f, .start = .36f, .steps = 16}));
    }
    combed_.AddShell(paths, (to - from) / 52);
  }

  void AddBun(const Knot& knot) {
    const Vec3 at = AddSwept(knot.place), away = scalp_.Outward(at), up = Cross(away, {1, 0, 0});
    if (order_.fringe == "side") AddSwoop();
    if (order_.Has("loose curl")) AddRinglets();
    Path coil;
    for (const float t : Steps(0, 1, 80)) {
      const float a = t * 2 * Pi * 2.6f, r = knot.size * Along({0, .35f, .75f, 1}, {.66f, .66f, .40f, .06f}, t);
      coil.push_back(at + Vec3(std::cos(a) * r, 0, 0) + up * (std::sin(a) * r) + away * (knot.size * Along({0, .35f, .75f, 1}, {.18f, .30f, .62f, .80f}, t)));
    }
    combed_.AddRope(coil, [&](float t) { return knot.size * Along({0, .05f, .6f, 1}, {.30f, .40f, .36f, .22f}, t); }, 12);
  }

  // From a parting on her left over the forehead and past the other temple.
  void AddSwoop() {
    std::vector<Path> paths;
    for (const float k : Steps(0, 1, 13)) {
      const Scalp::Bow bow{.over = -.25f * (1 - k), .lift = .09f + .03f * std::sin(k * Pi), .start = .5f, .steps = 18};
      paths.push_back(scalp_.Arc(Scalp::Direction(20 - 4 * k, 24 + 46 * k), Scalp::Direction(-90 - 22 * k, 18 * k - 6), bow));
    }
    combed_.AddShell(paths, 1.4f);
  }

  void AddRinglets() {
    for (const float side : {1.f, -1.f}) {
      Path path;
      for (const float t : Steps(0, 1, 60)) {
        const float turn = 2 * Pi * 4 * t, wide = .07f * SmoothStep(t, 0, .2f);
        const Vec3 out(side * (.06f + wide * std::cos(turn)), 0, wide * std::sin(turn));
        path.push_back(scalp_.OnHead({side * .70f, Lerp(7.30f, 6.25f, t), .62f}) + out);
      }
      combed_.AddRope(path, [](float t) { return .045f * Along({0, .2f, .8f, 1}, {.5f, 1, .9f, .3f}, t); }, 5);
    }
  }

  void AddPonytail() {
    const Vec3 at = AddSwept({0, 8.26f, -.46f}), away = scalp_.Outward(at);
    const float drop = at.y - scalp_.Height(Tips() + .4f);
    const auto distance = [=](Vec3 p) { return .12f * SmoothStep((p - at).Length(), .15f, .6f); };
    AddTie(at, away);
    for (const float wide : {.55f, 1.f})
      for (int i = 0; i < 13; ++i) {
        const float a = 2 * Pi * float(i) / 13 + wide;
        Path path;
        for (const float t : Steps(0, 1, 40)) {
          const float r = wide * Along({0, .12f, .45f, .8f, 1}, {.09f, .13f, .26f, .19f, .05f}, t), rise = .42f * std::sin(std::min(t * 3.2f, 1.f) * Pi) * (1 - t);
          path.push_back(at - away * .05f + Vec3(.55f * SmoothStep(t, .1f, .7f) + std::cos(a) * r * 1.15f, rise - drop * std::pow(t, 1.25f),
                                                 away.z * .62f * std::sqrt(std::min(t * 2.2f, 1.f)) + std::sin(a) * r * .85f));
        }
        loose_.AddStrip(scalp_.Draped(path, distance), [](float t) { return .22f * Along({0, .1f, .5f, .85f, 1}, {.5f, .8f, 1.1f, .8f, .35f}, t); });
      }
  }

  // A lock wound around where a tail begins.
  void AddTie(Vec3 at, Vec3 away) {
    const Vec3 side(1, 0, 0), up = Cross(away, side);
    Path ring;
    for (const float a : Steps(0, 2 * Pi, 17)) ring.push_back(at + away * .06f + (side * std::cos(a) + up * std::sin(a)) * .15f);
    combed_.AddRope(ring, [](float) { return .06f; }, 6);
  }

  void AddPlaits() {
    const bool isBoth = Is({"pigtails"});
    AddSwept({isBoth ? .42f : .12f, 6.98f, -.62f}, isBoth);
    for (const float side : {1.f, -1.f}) {
      if (side < 0 && !isBoth) break;
      Path line;
      for (const Vec3 p : {Vec3(.16f, 7.02f, -.36f), Vec3(.40f, 6.66f, -.34f), Vec3(.70f, 6.24f, -.10f), Vec3(.88f, 5.95f, .25f)}) line.push_back(scalp_.OnHead(p * Vec3(side, 1, 1)));
      for (const float t : Steps(0, 1, 5)) line.push_back({side * Lerp(.86f, .78f, t), scalp_.Height(Lerp(5.62f, isBoth ? 4.2f : 3.4f, t)), Along({0, .5f, 1}, {.85f, 1.35f, 1.55f}, t)});
      const Path path = scalp_.Draped(Even(Curved(line), 90), [high = scalp_.Height(6.7f)](Vec3 p) { return p.y > high ? .07f : .20f; });
      loose_.AddPlait(path, [](float t) { return .155f * Along({0, .08f, .5f, .88f, 1}, {.75f, 1, .92f, .62f, .3f}, t); }, 5);
    }
  }

  void AddGarland(float from, float to, float high, float lift) {
    Path path;
    for (const float degrees : Steps(from, to, 110)) {
      const float a = degrees * Pi / 180;
      path.push_back(scalp_.On(scalp_.Toward(scalp_.OnHead({std::sin(a) * .82f, high + .06f * std::cos(a), .30f + std::cos(a) * .98f})), lift));
    }
    const bool isClosed = to - from == 360;  // otherwise it grows out of the hair and ends in it
    const auto half = [=](float t) { return .125f * (isClosed ? 1 : Along({0, .12f, .88f, 1}, {.2f, 1, 1, .2f}, t)); };
    combed_.AddPlait(path, half, std::round((to - from) / 360 * 11));
  }

  // Straight back from the forehead and down behind the shoulders; cornrows as ropes.
  void AddBack() {
    AddCap();
    const bool isRopes = Is({"cornrows"});
    std::vector<Path> paths;
    for (const float k : Steps(-1, 1, isRopes ? 21 : 41)) paths.push_back(CombedBack(k));
    if (!isRopes) return combed_.AddShell(paths, 5);
    for (const Path& path : paths) braids_.AddBraid(Even(path, 30), .048f, 5);
  }

  Path CombedBack(float k) const {  // k runs from one temple to the other
    constexpr float Lift = .055f;
    const float a = k * 1.25f, high = Along({0, .5f, 1}, {7.90f, 7.66f, 7.34f}, std::abs(k));
    const Vec3 root = scalp_.OnHead({std::sin(a) * .70f, high, .35f + std::cos(a) * .92f});
    const Scalp::Bow bow{.over = 1.5f - std::abs(k) * .8f, .lift = Lift, .start = .2f};
    Path path = scalp_.Arc(scalp_.Toward(root), Scalp::Direction(180 - k * 78, -16), bow);
    const Vec3 last = path.back(), end(k * 1.02f, scalp_.Height(Tips()), -.80f - Lift);
    for (const float t : Steps(.04f, 1, 25)) {
      const float s = SmoothStep(t, 0, .6f);
      path.push_back({Lerp(last.x, end.x, s), Lerp(last.y, end.y, t), Lerp(last.z, end.z, s)});
    }
    return scalp_.Draped(Even(path, 50), [&](Vec3 p) { return p.y < scalp_.Height(5.9f) ? .13f : Lift * .8f; });
  }

  // ---- short and round
  void AddPixie() {
    AddCap();
    constexpr int Count = 420;
    for (int i = 0; i < Count; ++i) {
      const float up = std::asin(1 - 2 * (float(i) + .5f) / Count * .72f) * 180 / Pi, around = std::fmod(float(i) * 137.508f, 360.f) - 180;
      const Vec3 from = Scalp::Direction(around, up);
      if (scalp_.On(from, 0).y >= scalp_.Height(Scalp::HairlineAt(around) + .05f)) AddTuft(from);
    }
  }

  // Away from the crown, and in front to her right. Brows and ears stay free.
  void AddTuft(Vec3 from) {
    const float front = SmoothStep(from.z, .15f, .75f), lowest = scalp_.Height(Lerp(7.1f, 7.50f, SmoothStep(front, .02f, .3f)));
    const Vec3 crown = Scalp::Direction(150, 66), flow = Unit(Unit(from - crown) + Vec3(-.95f, .10f, .10f) * front), step = flow - from * Dot(flow, from);
    float far = front > .3f ? .55f : .7f;
    while (far > .1f && scalp_.On(Unit(from + step * far), 0).y < lowest) far -= .05f;
    const Path path = scalp_.Arc(from, Unit(from + step * far), {.lift = .08f, .start = .3f, .steps = 8});
    loose_.AddStrip(path, [](float t) { return .17f * Along({0, .3f, .7f, 1}, {.7f, 1.1f, .85f, .12f}, t); }, .05f, 5);
  }

  // Shells of curls around a middle, the outer ones thin.
  void AddCloud(const Surface& within, Vec3 middle, const std::function<float(const Point&, Vec3 ray)>& grown) {
    const auto bump = [](Vec3 ray) { return std::sin(ray.x * 15 + 1) * std::sin(ray.y * 14 + 2) * std::sin(ray.z * 16 + 3); };
    for (const float part : {.93f, .955f, .98f, 1.f}) {
      Surface shell = within;
      for (Point& point : shell.points) {
        const Vec3 ray = Unit(point.position - middle);
        point.position += ray * (grown(point, ray) * (part + .10f * bump(ray)));
        point.uv = {std::atan2(ray.x, ray.z) / (2 * Pi) * 6 + part * 5, std::asin(ray.y) + part * 3};
      }
      (part < .94f ? coils_ : thinCoils_).AddSheet(shell, [&](Vec3 p) {
        const Vec3 ray = Unit(p - middle);
        return Unit(ray + Vec3(bump(ray * 1.3f), bump(ray * 1.6f + Vec3(1, 0, 0)), bump(ray * 1.4f + Vec3(0, 1, 0))) * .55f);  // no smooth light on curls
      });
    }
  }

  void AddAfro() {
    AddCap();
    AddCloud(scalp_.Cap(0), scalp_.Centre() + Vec3(0, .10f, -.05f), [](const Point& p, Vec3 ray) {
      const float uneven = .05f * std::sin(ray.x * 7 + ray.y * 5) * std::sin(ray.z * 6 - ray.y * 4);
      return .60f * Along({0, .06f, .25f, .7f}, {.03f, .20f, .64f, 1}, p.along) * (1 + uneven);
    });
  }

  void AddPuff() {
    const Vec3 at = AddSwept({0, 8.30f, -.30f}), centre = at + Unit(at - scalp_.Centre()) * .42f;
    Surface ball = Placed(Ball(.3f, 40), centre);
    for (Point& point : ball.points) point.weights = OnlyBone("Bip01 Head");
    AddCloud(ball, centre, [](const Point&, Vec3 ray) { return .42f * (1 + .06f * std::sin(ray.x * 7 + ray.y * 5)); });
  }

  const Order& order_;
  const Scalp scalp_;
  Locks loose_, combed_, coils_, thinCoils_, braids_, cuffs_;
  bool hidesEars_ = false;
};

Garment MakeHair(const DressForm& form, const Order& order) { return Hairdresser(form, order).Make(); }

const Makes hair({17}, MakeHair);

}  // namespace
