#include "wardrobe/packages/Rig.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Require.h"
#include "wardrobe/cloth/GiveWay.h"
#include "wardrobe/garments/Skirts.h"

namespace {

constexpr int Around = 12, Down = 6;            // skirt bones: 30 degrees apart, from the front over her left
constexpr float Highest = 4, Lowest = -8.2f;    // and evenly from here to there
constexpr float Carried = 4;                    // cloth below this height hangs on them
constexpr float LeastLeft = .35f, MostLeft = 1.05f;  // shares that a pose leaves of how far wide cloth stands off
constexpr float MostPushed = .4f;               // by what may be worn below: more would be seen where there is nothing
constexpr float WidthStep = .5f, WidthFrom = -8.6f;

}  // namespace

Rig::Rig(const DressForm& form) : form_(form) {
  const Figure& figure = form.Wearer();
  for (const ::Bone& bone : ::Bones())
    bones_.push_back({bone.name, bone.parent, figure.Joint(bone.sources.empty() ? "spine05" : bone.sources.front())});
  for (const std::string side : {"L", "R"}) {
    Vec3 ball;
    for (int toe = 1; toe <= 5; ++toe) ball += figure.Joint(Format("toe{0}-1.{1}", toe, side)) / 5;
    Add("heel_" + side, "Bip01 " + side + " Foot", ball);
    Add("Bip01 " + side + " Toe0", "heel_" + side, ball);
    Bone& toes = bones_[std::size_t(Number("ball_" + side))];
    toes.parent = int(bones_.size()) - 1;
    toes.place = ball;
  }
  Add("Bag", "Upright", figure.Joint("finger3-1.L"));
  AddSkirt('t', form.waist, "sheath", "sheath");
  AddSkirt('s', form.crotch + .9f, "slip", "slip");
  AddSkirt('w', form.waist, "shirt", "aline");
  Require(bones_.size() == std::size_t(BodyCount), "the body has as many bones as BodyCount says");

  const Vec3 head = figure.Joint("head");
  Add("dummy_head", "", head);
  Add("Dummy_tougue1", "dummy_head", figure.Joint("tongue03"));
  Add("skull", "dummy_head", head);
  for (int i = 0; i < FaceCount; ++i) Add(Format("face{0}{1}", i / 10, i % 10), "skull", head);
  Add("UpperTooth", "skull", figure.Joint("oris05") - Vec3(0, .05f, .3f));
  for (const char side : {'L', 'R'}) {
    Add(std::string("socket_") + side, "skull", figure.EyeOf(side).middle);
    Add(std::string("Dummy_") + side + "eye", std::string("socket_") + side, figure.EyeOf(side).middle);
  }
}

void Rig::Add(std::string name, std::string_view parent, Vec3 place) {
  const int above = parent.empty() ? -1 : Number(parent);
  bones_.push_back({std::move(name), above, place});
}

int Rig::Number(std::string_view name) const {
  const auto found = std::ranges::find(bones_, name, &Bone::name);
  Require(found != bones_.end(), "the rig has a bone of this name");
  return int(found - bones_.begin());
}

namespace {

// A column begins and ends behind her: joined there, both sides of the seam give way together.
std::vector<Triangle> Sewn(const Surface& column) {
  std::vector<Triangle> triangles = column.triangles;
  const int row = ColumnCut().columns + 1;
  for (int end = 2 * row - 1; end < int(column.points.size()); end += row) triangles.push_back({end - row, end - row + 1, end});
  return triangles;
}

}  // namespace

void Rig::AddSkirt(char kind, float top, std::string_view close, std::string_view usual) {
  const auto cut = [&](std::string_view name) {
    const float hem = form_.floor + .12f;
    return Column(form_, top, hem, FullnessOf({.cut = std::string(name)}, top - hem));
  };
  Skirt skirt{cut(close), cut(usual)};
  skirt.neighbours.emplace(Sewn(skirt.usual), skirt.usual.points.size());
  std::vector<LeastSquares::Row> rows;
  std::vector<Vec3> places;
  for (std::size_t i = 0; i < skirt.usual.points.size(); ++i)
    if (const Vec3 p = skirt.close.points[i].position; p.y < Carried)
      skirt.low.push_back(i), rows.push_back(SkirtShares(p)), places.push_back(p);
  skirt.solver.emplace(std::move(rows), Around * Down, .1f);
  skirt.firstBone = int(bones_.size());
  const std::vector<Vec3> at = skirt.solver->Solve(places);
  for (int i = 0; i < Around * Down; ++i) Add(Format("skirt_{0}_{1}_{2}", kind, i / Down, i % Down), "Upright", at[std::size_t(i)]);
  for (float y = WidthFrom; y <= Carried + WidthStep; y += WidthStep) {
    float sum = 0, count = 0;
    for (const Surface* cloth : {&skirt.close, &skirt.usual})
      for (const Point& point : cloth->points)
        if (const Vec3 p = point.position; p.y < Carried && std::abs(p.y - y) < .3f) sum += RadiusOf(p), ++count;
    skirt.widths.push_back(count > 0 ? sum / count : skirt.widths.empty() ? 0 : skirt.widths.back());
  }
  skirts_.push_back(std::move(skirt));
}

float Rig::Skirt::Width(float y) const {
  const float at = std::clamp((y - WidthFrom) / WidthStep, 0.f, float(widths.size()) - 1.001f);
  const std::size_t row = std::size_t(at);
  return Lerp(widths[row], widths[row + 1], at - float(row));
}

// The skirt whose width is most nearly the same.
const Rig::Skirt& Rig::SkirtLike(const Surface& surface) const {
  const auto off = [&](const Skirt& skirt) {
    float sum = 0;
    for (const Point& point : surface.points)
      if (point.position.y < Carried) sum += std::abs(RadiusOf(point.position) - skirt.Width(point.position.y));
    return sum;
  };
  return *std::ranges::min_element(skirts_, {}, off);
}

// Two bones around, two heights; numbers begin at the skirt's first bone.
Rig::Shares Rig::SkirtShares(Vec3 place) const {
  const float turn = form_.AngleOf(place) / (2 * Pi), around = (turn - std::floor(turn)) * Around;
  const float down = std::clamp((Highest - place.y) / ((Highest - Lowest) / (Down - 1)), 0.f, Down - 1.0001f);
  const int a = int(around) % Around, h = int(down);
  const float u = around - std::floor(around), v = down - float(h);
  const int next = (a + 1) % Around;
  return {{a * Down + h, (1 - u) * (1 - v)}, {a * Down + h + 1, (1 - u) * v}, {next * Down + h, u * (1 - v)}, {next * Down + h + 1, u * v}};
}

// How much a point of the foot goes with the toes when a heel raises the rest.
float Rig::Bent(Vec3 place) const {
  const float ball = bones_[std::size_t(Number("ball_L"))].place.z,
              t = std::clamp((place.z - form_.ankle.z) / (ball - form_.ankle.z), 0.f, 1.f);
  return .5f * t + .5f * SmoothStep(t, 0, 1);
}

// What lies on her foot bends as the skin below it does. By its own place it would sink in as soon as there is a heel.
Vec3 Rig::SkinBelow(Vec3 place) const {
  if (place.y < form_.floor || place.y > form_.ankle.y + 1) return place;
  const Vec3 skin = form_.OnSkin(place, 0).position;
  return Lerp(place, skin, SmoothStep(place.y - form_.floor, 0, .3f) * SmoothStep((place - skin).Length(), .3f, .1f));
}

Rig::Shares Rig::SharesOf(Vec3 place, const Weights& weights) const {
  static const int feet[2][2] = {{BoneNumber("Bip01 L Foot"), BoneNumber("ball_L")}, {BoneNumber("Bip01 R Foot"), BoneNumber("ball_R")}};
  Weights own = weights;
  for (const auto& [foot, toes] : feet) {
    const float both = own.of[std::size_t(foot)] + own.of[std::size_t(toes)];
    if (both <= 0) continue;
    own.of[std::size_t(toes)] = both * Bent(place);
    own.of[std::size_t(foot)] = both - own.of[std::size_t(toes)];
  }
  Shares shares;
  for (int bone = 0; bone < BoneCount; ++bone)
    if (const float weight = own.of[std::size_t(bone)]; weight > 0) shares.push_back({bone, weight});
  return shares;
}

BoneWeight Rig::Strongest(Shares shares) {
  std::ranges::stable_sort(shares, std::ranges::greater(), &std::pair<int, float>::second);
  shares.resize(4);
  float sum = 0;
  for (const auto& [bone, weight] : shares) sum += weight;
  BoneWeight result;
  for (std::size_t i = 0; i < 4; ++i) result.bones[i] = shares[i].first, result.weights[i] = shares[i].second / sum;
  return result;
}

namespace {

// Only four bones carry a point, and a skirt's want some of them. The body's weaker ones fade out as the skirt's share grows: where they
// end at once, cloth tears.
void LeaveRoom(std::vector<std::pair<int, float>>& shares, float skirt) {
  std::ranges::stable_sort(shares, std::ranges::greater(), &std::pair<int, float>::second);
  const float less = shares.size() > 2 ? .6f * shares[2].second * SmoothStep(skirt, 0, .3f) : 0;
  float sum = 0;
  for (auto& share : shares) sum += share.second = std::max(0.f, share.second - less);
  for (auto& share : shares) share.second *= (1 - skirt) / sum;
}

}  // namespace

std::vector<BoneWeight> Rig::Carriers(const Surface& surface, const Surface* hangsWith) const {
  static const int head = BoneNumber("Bip01 Head");
  const int skull = Number("skull");
  float lowest = 99, top = -99;
  if (hangsWith)
    for (const Point& p : hangsWith->points) lowest = std::min(lowest, p.position.y), top = std::max(top, p.position.y);
  const Skirt* skirt = lowest < .9f ? &SkirtLike(*hangsWith) : nullptr;
  const float highest = std::min(top, Carried), soft = top > Carried + .2f ? 1.8f : 1;  // without a seam at the waist
  std::vector<BoneWeight> result;
  for (const Point& point : surface.points) {
    Shares shares = SharesOf(SkinBelow(point.position), point.weights);
    for (auto& share : shares)
      if (share.first == head) share.first = skull;
    // What is above keeps the body's weights, and so does the ring that is sewn to it.
    const float low = skirt ? 1 - SmoothStep(point.position.y, std::max(1.f, highest - soft), highest) : 0;
    if (low > 0) {
      LeaveRoom(shares, low);
      for (const auto& [bone, weight] : SkirtShares(point.position)) shares.push_back({skirt->firstBone + bone, weight * low});
    }
    result.push_back(Strongest(std::move(shares)));
  }
  return result;
}

// A bag hangs from the hand, or before the crook of the arm when the hand is held up, in a pocket or behind her. Its front looks
// outward on both sides. It leans on what is behind it: her clothes, and all the more a hip on which her hand rests, or a forearm.
Matrix4 Rig::BagMove(const BoneMatrices& body, char side) const {
  constexpr float Outward = 48;  // degrees, as BagBench turns them
  const Matrix4 &upright = body.back(), back = upright.Inverse();
  const auto joint = [&](std::string name) { return back.Point(form_.Wearer().Joint(name + "." + side, body)); };
  const Vec3 elbow = joint("lowerarm01"), wrist = joint("wrist"), hand = joint("finger3-1");
  const float mirror = side == 'L' ? 1 : -1, beside = hand.x * mirror, falls = SmoothStep(Unit(elbow - wrist).y, .35f, .5f);
  const float held = falls * SmoothStep(beside, 1.75f, 1.9f), onHip = SmoothStep(hand.z, 0, .5f) * (1 - SmoothStep(beside, 2.2f, 2.7f));
  const Quaternion facing = TurnOf({0, Outward * mirror, 0});
  const Vec3 crook = Lerp(elbow, wrist, .2f) + facing * Vec3(0, .55f, .7f);
  const Vec3 place = Lerp(crook, hand + facing * Vec3(0, .17f, .09f) * (1 + onHip), held);
  const Quaternion lean = TurnOf({0, 0, 6 * mirror * held}) * facing * TurnOf({-9 * (1 + Lerp(falls, onHip, held)), 0, 0});
  return upright * Matrix4::Of(place, lean * TurnOf({0, -Outward, 0}), {1, 1, 1}) *
         Matrix4::Of(-bones_[std::size_t(Number("Bag"))].place, {}, {1, 1, 1});
}

std::vector<Matrix4> Rig::LimbMoves(const Pose& pose, char holds) const {
  const Figure& figure = form_.Wearer();
  const BoneMatrices body = figure.Posed(pose);
  std::vector<Matrix4> moves(body.begin(), body.end());
  for (const char* side : {"L", "R"})
    for (int i = 0; i < 2; ++i) moves.push_back(body[std::size_t(BoneNumber(Format("Bip01 {0} Foot", side)))]);
  moves.push_back(BagMove(body, holds));
  return moves;
}

namespace {

Vec3 OutAt(const Point& point) { return {std::sin(point.angle), 0, std::cos(point.angle)}; }

// Where coats end that are worn over skirts: below tops and belts, and above the hems of gowns, which stay level.
float Covers(const DressForm& form, float y) { return SmoothStep(form.crotch - y, 0, 2) * SmoothStep(y - form.floor, 0, 4); }

std::vector<Vec3> OverLegs(const Surface& cloth, const std::vector<Vec3>& outs, const std::vector<Figure::Cylinder>& legs,
                           const BoneMatrices& body, const Neighbours& neighbours) {
  std::vector<Vec3> places;
  for (const Point& point : cloth.points) places.push_back(Skinned(point.position, point.weights, body));
  GiveWay(places, outs, legs, neighbours);
  return places;
}

// How much is left of the way from `close` to `usual` where an arm lies on the cloth, and above it, so that nothing bulges there.
std::vector<float> BelowArms(const std::vector<Vec3>& close, const std::vector<Vec3>& usual, const std::vector<Vec3>& outs,
                             const std::vector<Figure::Cylinder>& arms, const Neighbours& neighbours) {
  std::vector<Vec3> pressed = usual, inward;
  for (const Vec3 out : outs) inward.push_back(-out);
  GiveWay(pressed, inward, arms, neighbours);
  std::vector<float> left(usual.size(), 1);
  const std::size_t row = std::size_t(ColumnCut().columns) + 1;
  for (std::size_t i = left.size(); i-- > 0;) {
    const float free = Dot(usual[i] - close[i], outs[i]);
    if (free > .1f) left[i] = std::clamp(Dot(pressed[i] - close[i], outs[i]) / free, LeastLeft, 1.f);
    if (i + row < left.size()) left[i] = std::min(left[i], left[i + row]);
  }
  return left;
}

}  // namespace

Rig::Fall Rig::FallOf(const Skirt& skirt, const BoneMatrices& body) const {
  const std::vector<Figure::Cylinder> legs = form_.Wearer().Legs(body), arms = form_.Wearer().Arms(body);
  std::vector<Vec3> outs;
  for (const Point& point : skirt.usual.points) outs.push_back(body[0].Direction(OutAt(point)));
  Fall fall{OverLegs(skirt.close, outs, legs, body, *skirt.neighbours), OverLegs(skirt.usual, outs, legs, body, *skirt.neighbours)};
  fall.widths = BelowArms(fall.close, fall.usual, outs, arms, *skirt.neighbours);
  for (std::size_t i = 0; i < outs.size(); ++i) {
    const float atRest = RadiusOf(skirt.usual.points[i].position) - RadiusOf(skirt.close.points[i].position);
    if (atRest > .1f) fall.widths[i] *= Dot(fall.usual[i] - fall.close[i], outs[i]) / atRest;
    fall.widths[i] = std::clamp(fall.widths[i], LeastLeft, MostLeft);
  }
  return fall;
}

// So few bones can't follow a foot that stands out behind her: the cloth rather lies too far outside there than too close.
std::vector<Vec3> Rig::Outside(const Skirt& skirt, const std::vector<Vec3>& ways) const {
  std::vector<Vec3> aims = ways, solved;
  for (int round = 0; round < 16; ++round) {
    solved = skirt.solver->Solve(aims);
    for (std::size_t i = 0; i < ways.size(); ++i) {
      const Point& point = skirt.close.points[skirt.low[i]];
      const Vec3 out = OutAt(point);
      float missing = Dot(ways[i], out);
      for (const auto& [bone, share] : SkirtShares(point.position)) missing -= Dot(solved[std::size_t(bone)], out) * share;
      aims[i] += out * (std::max(0.f, missing) * SmoothStep(form_.knee.y - point.position.y, 0, 2));
    }
  }
  return solved;
}

// How far out the narrower skirts go there, which may be worn below it.
float Rig::SwingBelow(const Skirt& skirt, Vec3 rest, Vec3 out, const Matrix4& back, const std::vector<Matrix4>& moves) const {
  float most = -99;
  for (const Skirt* inner = skirts_.data(); inner != &skirt; ++inner) {
    Vec3 now;
    for (const auto& [bone, share] : SkirtShares(rest)) now += moves[std::size_t(inner->firstBone + bone)].Point(rest) * share;
    most = std::max(most, Dot(back.Point(now) - rest, out));
  }
  return most;
}

// Each bone takes along the cloth that is close to her, and draws in what stands off.
void Rig::MoveSkirt(const Skirt& skirt, const BoneMatrices& body, std::vector<Matrix4>& moves) const {
  const Matrix4& upright = body.back();
  const Matrix4 back = upright.Inverse();
  const Fall fall = FallOf(skirt, body);
  std::vector<Vec3> growth, ways;
  for (const std::size_t i : skirt.low) growth.push_back({fall.widths[i] - 1, 0});
  growth = skirt.solver->Solve(growth);
  const auto at = [&](int bone) { return bones_[std::size_t(skirt.firstBone + bone)].place; };
  for (const std::size_t i : skirt.low) {
    const Vec3 rest = skirt.close.points[i].position, now = back.Point(fall.close[i]);
    Vec3& way = ways.emplace_back(Vec3(now.x, back.Point(fall.usual[i]).y, now.z) - rest);  // wide hems stay level when she tilts her hips
    const Vec3 out = OutAt(skirt.close.points[i]);
    way += out * std::clamp(SwingBelow(skirt, rest, out, back, moves) - Dot(way, out), 0.f, MostPushed) * Covers(form_, rest.y);
    for (const auto& [bone, share] : SkirtShares(rest))
      way += (at(bone) - rest) * Vec3(1, 0, 1) * (growth[std::size_t(bone)].x * share);  // but for what growth does
  }
  ways = Outside(skirt, ways);
  for (int i = 0; i < Around * Down; ++i) {
    const float size = 1 + growth[std::size_t(i)].x;
    moves.push_back(upright * Matrix4::Of(at(i) + ways[std::size_t(i)], {}, {size, 1, size}) * Matrix4::Of(-at(i), {}, {1, 1, 1}));
  }
}

std::vector<Matrix4> Rig::Moves(const Pose& pose, char holds) const {
  const BoneMatrices body = form_.Wearer().Posed(pose);
  std::vector<Matrix4> moves = LimbMoves(pose, holds);
  for (const Skirt& skirt : skirts_) MoveSkirt(skirt, body, moves);
  return moves;
}
