#include "wardrobe/figure/Poser.h"

#include "base/Format.h"
#include "wardrobe/figure/Stance.h"

namespace {

Quaternion Frame(Vec3 along, Vec3 beside) { return Quaternion::Looking(along, beside); }
Quaternion TurnIn(const Matrix4& matrix) { return Frame(matrix.Direction({0, 0, 1}), matrix.Direction({0, 1, 0})); }
Quaternion About(Vec3 axis, float degrees) { return Quaternion::FromAxis(Unit(axis), degrees); }

// How far a turn goes around an axis, from -180 to 180.
float TwistOf(const Quaternion& turn, Vec3 axis) {
  const float along = Dot({turn.x, turn.y, turn.z}, axis);
  return 2 * std::atan2(turn.w < 0 ? -along : along, std::abs(turn.w)) * 180 / Pi;
}

class Poser {
 public:
  Poser(const Figure& figure, const Stance& stance) : figure_(figure), stance_(stance) {
    BendTrunk();
    CarryWeight();
    for (const char side : {'L', 'R'}) PlaceFoot(side);
    PlaceHand('L', HandPlaceOf(stance.left));
    PlaceHand('R', HandPlaceOf(stance.right));
  }
  const Pose& Result() const { return pose_; }

 private:
  // Bones and joints go by the data's names here, since a limb is made of these.
  Vec3 At(std::string_view joint, char side) const { return figure_.Joint(Format("{0}.{1}", joint, side)); }
  Quaternion& Turn(std::string_view bone) { return pose_.turns[std::size_t(OwnerOf(bone))]; }
  Quaternion& Turn(std::string_view bone, char side) { return Turn(Format("{0}.{1}", bone, side)); }
  Matrix4 Moved(int bone) const { return figure_.Posed(pose_)[std::size_t(bone)]; }

  void BendTrunk() {
    Turn("root") = TurnOf(stance_.hips);
    for (const auto& [bone, share] : {std::pair{"spine04", .30f}, {"spine03", .20f}, {"spine02", .30f}, {"spine01", .20f}})
      Turn(bone) = TurnOf(stance_.chest * share);
    for (const auto& [bone, share] : {std::pair{"neck01", .25f}, {"neck02", .20f}, {"neck03", .15f}, {"head", .40f}})
      Turn(bone) = TurnOf(stance_.head * share);
  }

  Vec3 Ankle(char side) const {
    const auto& foot = stance_.FootOf(side);
    const Vec3 rest = At("foot", side);
    return {foot.x, rest.y, foot.z + rest.z};
  }

  // The hips stand out over the foot that carries her, as high as a nearly straight leg allows.
  void CarryWeight() {
    const char side = stance_.isOnLeft ? 'L' : 'R';
    const Vec3 hip = At("upperleg01", side), knee = At("lowerleg01", side), ankle = At("foot", side), goal = Ankle(side);
    const Vec3 now = Moved(OwnerOf("spine05")).Point(hip);
    const float length = ((knee - hip).Length() + (ankle - knee).Length()) * .9965f * stance_.height;
    const float out = stance_.isOnLeft ? .42f : -.42f, ahead = .05f;
    pose_.shift = {goal.x + out - now.x, goal.y + std::sqrt(length * length - out * out - ahead * ahead) - now.y, goal.z + ahead - now.z};
  }

  void PlaceFoot(char side) {
    const auto& foot = stance_.FootOf(side);
    Vec3 place = Ankle(side);
    if (foot.heel > 0) {  // up on the ball of the foot
      Vec3 ball = At("toe1-1", side), back = At("foot", side);
      ball.x = back.x = 0;
      const Vec3 lift = TurnOf({foot.heel, 0, 0}) * (back - ball) + ball - back;
      place += TurnOf({0, foot.turn, 0}) * Vec3(0, 0, lift.z) + Vec3(0, lift.y);
      Turn("toe1-1", side) = TurnOf({-foot.heel * .95f, 0, 0});
    }
    const Quaternion shin =
        Reach({"upperleg01", "lowerleg01", "foot"}, side, place, TurnOf({0, foot.turn * .8f, 0}) * Vec3(0, 0, 1), Vec3(1, 0, 0));
    Turn("foot", side) = shin.Inverse() * TurnOf({foot.heel, foot.turn, 0});
  }

  struct Limb {
    std::string_view upper, lower, end;
  };
  // Turns two bones so that their end reaches a place, and the joint between them points to `bend`. Returns how the lower one is
  // turned then. Whole frames are turned, bone and hinge, or a sleeve would twist.
  Quaternion Reach(const Limb& limb, char side, Vec3 aim, Vec3 bend, std::optional<Vec3> hinge = {}) {
    const Vec3 a = At(limb.upper, side), b = At(limb.lower, side), c = At(limb.end, side);
    const Matrix4 parent = Moved(Bones()[std::size_t(OwnerOf(Format("{0}.{1}", limb.upper, side)))].parent);
    const Vec3 start = parent.Point(a), way = Unit(aim - start), out = Unit(bend - way * Dot(bend, way));
    const float p = (b - a).Length(), q = (c - b).Length(),
                far = std::clamp((aim - start).Length(), std::abs(p - q) * 1.05f, (p + q) * .998f);
    const float along = (far * far + p * p - q * q) / (2 * far);
    const Vec3 middle = start + way * along + out * std::sqrt(std::max(0.f, p * p - along * along)), end = start + way * far;
    const Vec3 rest = hinge.value_or(Cross(b - a, c - b)), now = Cross(middle - start, end - middle);
    const Quaternion first = Frame(middle - start, now) * Frame(b - a, rest).Inverse(),
                     second = Frame(end - middle, now) * Frame(c - b, rest).Inverse();
    Turn(limb.upper, side) = TurnIn(parent).Inverse() * first;
    Turn(limb.lower, side) = first.Inverse() * second;
    return second;
  }

  // It goes along with an arm that is lifted over it.
  void RaiseShoulder(char side, float high) {
    const float raised = Lerp(-2, 26, SmoothStep(high, -.5f, 4));
    Turn("clavicle", side) = TurnOf({0, 0, side == 'L' ? raised : -raised});
  }

  void PlaceHand(char side, const HandPlace& place) {
    const auto own = [side](Vec3 v) { return side == 'L' ? v : Vec3(-v.x, v.y, v.z); };
    const bool isOfLeg = place.bone == "upperleg01";
    const Matrix4 body = Moved(OwnerOf(isOfLeg ? Format("{0}.{1}", place.bone, side) : std::string(place.bone)));
    const Vec3 aim = body.Point(own(place.wrist));
    RaiseShoulder(side, aim.y - Moved(OwnerOf("spine01")).Point(At("upperarm01", side)).y);
    const Quaternion arm = Reach({"upperarm01", "lowerarm01", "wrist"}, side, aim, body.Direction(own(place.elbow)));
    const Vec3 wrist = At("wrist", side), fingers = At("finger3-1", side) - wrist;
    const Vec3 across = Cross(At("finger5-1", side) - wrist, At("finger2-1", side) - wrist), palm = side == 'L' ? across : -across;
    const Quaternion hand = Frame(body.Direction(own(place.fingers)), body.Direction(own(place.palm))) * Frame(fingers, palm).Inverse();
    const Quaternion bent = arm.Inverse() * hand;
    const Vec3 axis = Unit(wrist - At("lowerarm01", side));
    const Quaternion half = About(axis, TwistOf(bent, axis) * .55f);  // the forearm takes half of the twist, or the wrist would wring
    Turn("lowerarm02", side) = half;
    Turn("wrist", side) = half.Inverse() * bent;
    BendFingers(side, FingersOf(place.curl), Unit(palm));
  }

  void BendFingers(char side, const Fingers& bends, Vec3 palm) {
    const auto joint = [&](int finger, int number) { return At(Format("finger{0}-{1}", finger, number), side); };
    constexpr float Together[] = {7, 2, -3, -8};  // the figure's fingers are spread
    const float inward = side == 'L' ? -1.f : 1.f;
    for (int finger = 2; finger <= 5; ++finger)
      for (int i = 1; i <= 3; ++i) {
        const Vec3 along = i < 3 ? joint(finger, i + 1) - joint(finger, i) : joint(finger, 3) - joint(finger, 2);
        Quaternion& turn = Turn(Format("finger{0}-{1}", finger, i), side);
        turn = About(Cross(Unit(along), palm), bends[std::size_t(finger) - 2][std::size_t(i) - 1]);
        if (i == 1) turn = About(palm, Together[finger - 2] * inward) * turn;
      }
    for (int i = 2; i <= 3; ++i) Turn(Format("finger1-{0}", i), side) = About(palm, bends[4][std::size_t(i) - 2] * inward);
  }

  const Figure& figure_;
  const Stance& stance_;
  Pose pose_;
};

}  // namespace

Pose PoseOf(const Figure& figure, const Words& row) {
  const Stance stance = StanceOf(row);
  return Poser(figure, stance).Result();
}

Pose Breathing(const Pose& pose, float time) {
  const float turn = 2 * Pi * time / BreathLength, breath = std::sin(turn) + .18f * std::sin(2 * turn + .6f), sway = std::sin(turn / 3);
  const std::pair<std::string_view, Vec3> moves[] = {
      {"Bip01 Spine1", {-.35f * breath, 0, .25f * sway}},   {"Bip01 Spine2", {-.70f * breath, 0, .25f * sway}},
      {"Bip01 Spine3", {.45f * breath, .5f * sway, 0}},     {"Bip01 L Clavicle", {0, 0, 1.1f * breath}},
      {"Bip01 R Clavicle", {0, 0, -1.1f * breath}},         {"Bip01 Neck", {.35f * breath, 0, -.3f * sway}},
      {"Bip01 Head", {.35f * breath, 1.6f * sway, .5f * sway}}, {"Bip01 L UpperArm", {.3f * breath, 0, -.9f * breath}},
      {"Bip01 R UpperArm", {.3f * breath, 0, .9f * breath}}, {"Bip01 L Forearm", {-.5f * breath, 0, 0}},
      {"Bip01 R Forearm", {-.5f * breath, 0, 0}}};
  Pose result = pose;
  for (const auto& [bone, move] : moves) result[bone] = TurnOf(move) * result[bone];
  return result;
}
