#include "engine/animation/AnimationPlayer.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <numeric>
#include <unordered_map>

#include "base/Require.h"
#include "engine/loop/Engine.h"

namespace {

// The weighted mean of what the clips say, of those in the highest layer that say anything.
template <std::size_t N>
class Mean {
 public:
  using Values = std::array<float, N>;

  void Add(int layer, float weight, const Values& values) {
    if (layer < layer_) return;
    if (layer > layer_) *this = {};
    layer_ = layer;
    weight_ += weight;
    for (std::size_t i = 0; i < N; ++i) sum_[i] += values[i] * weight;
  }
  bool IsOpposite(const Values& values) const { return std::inner_product(sum_.begin(), sum_.end(), values.begin(), 0.f) < 0; }
  bool IsSet() const { return weight_ > 0; }
  float operator[](std::size_t i) const { return sum_[i] / weight_; }

 private:
  int layer_ = std::numeric_limits<int>::min();
  float weight_ = 0;
  Values sum_{};
};

struct Pose {
  Mean<3> position, scale;
  Mean<4> rotation;
};

// What has no curve keeps its present value; none when nothing has one.
template <std::size_t N>
std::optional<std::array<float, N>> Sample(const std::array<Curve, N>& curves, std::array<float, N> values, float time) {
  if (std::ranges::all_of(curves, [](const Curve& curve) { return curve.Keys.empty(); })) return std::nullopt;
  for (std::size_t i = 0; i < N; ++i)
    if (!curves[i].Keys.empty()) values[i] = curves[i].At(time);
  return values;
}

std::array<float, 3> ValuesOf(Vec3 v) { return {v.x, v.y, v.z}; }

void AddTrack(const ClipTrack& track, float time, int layer, float weight, const Object& target, Pose& pose) {
  if (const auto position = Sample(track.position, ValuesOf(target.LocalPosition()), time)) pose.position.Add(layer, weight, *position);
  if (const auto scale = Sample(track.scale, ValuesOf(target.LocalScale()), time)) pose.scale.Add(layer, weight, *scale);
  const Quaternion& now = target.LocalRotation();
  auto turn = Sample(track.rotation, {now.x, now.y, now.z, now.w}, time);
  if (!turn) return;
  if (pose.rotation.IsOpposite(*turn)) std::ranges::transform(*turn, turn->begin(), std::negate());  // the same turn, the short way
  pose.rotation.Add(layer, weight, *turn);
}

void Show(const Pose& pose, Object& object) {
  if (pose.position.IsSet()) object.SetLocalPosition({pose.position[0], pose.position[1], pose.position[2]});
  if (pose.scale.IsSet()) object.SetLocalScale({pose.scale[0], pose.scale[1], pose.scale[2]});
  if (!pose.rotation.IsSet()) return;
  const auto& turn = pose.rotation;
  object.SetLocalRotation(Quaternion{turn[0], turn[1], turn[2], turn[3]}.Normalized());
}

// The object at the end of a path of names; null when a name is missing on the way.
Object* FindByPath(Object& from, std::string_view path) {
  Object* at = &from;
  while (at && !path.empty()) {
    const std::string_view name = path.substr(0, path.find('/'));
    path.remove_prefix(std::min(path.size(), name.size() + 1));
    const auto child = std::ranges::find(at->Children(), name, [](const auto& one) -> std::string_view { return one->Name(); });
    at = child == at->Children().end() ? nullptr : child->get();
  }
  return at;
}

}  // namespace

void AnimationPlayer::OnCreated() {
  Engine::Instance().AnimationPhase.Connect(this, [this] {
    if (IsActiveAndEnabled()) Step(Engine::Instance().Time.delta);
  });
}

void AnimationPlayer::AddClip(std::shared_ptr<AnimationClip> clip, std::string name) {
  Require(IsLive(clip), "there is a clip to add");
  auto state = std::make_unique<AnimationState>(std::move(name), std::move(clip));
  const auto old = std::ranges::find(states_, state->Name(), &AnimationState::Name);
  if (old == states_.end()) states_.push_back(std::move(state));
  else *old = std::move(state);
}

void AnimationPlayer::RemoveClip(std::string_view name) {
  std::erase_if(states_, [&](const auto& state) { return state->Name() == name; });
}

Ref<AnimationState> AnimationPlayer::State(std::string_view name) const {
  const auto known = std::ranges::find(states_, name, [](const auto& state) -> std::string_view { return state->Name(); });
  return known == states_.end() ? nullptr : known->get();
}

void AnimationPlayer::CrossFade(std::string_view name, float seconds) {
  const auto next = State(name);
  if (!next) return;
  for (const auto& state : states_)
    if (state.get() != next.Get() && state->Layer == next->Layer) state->FadeOut(seconds);
  next->FadeIn(seconds);
}

void AnimationPlayer::Stop() {
  for (const auto& state : states_) state->Stop();
}

bool AnimationPlayer::IsPlaying() const { return std::ranges::any_of(states_, &AnimationState::IsPlaying); }

void AnimationPlayer::Step(float seconds) {
  std::vector<AnimationEvent> reached;
  for (const auto& state : states_)
    if (state->isPlaying_) state->Advance(seconds, reached);
  ShowPose();
  const auto listeners = Owner().GetAll<AnimationListener>();
  for (const AnimationEvent& event : reached)
    for (const auto& listener : listeners)
      if (listener) Safely("an animation event", [&] { listener->OnAnimationEvent(event); });
}

void AnimationPlayer::ShowPose() {
  std::unordered_map<Object*, Pose> poses;
  for (const auto& state : states_) {
    if (!state->isPlaying_ || !IsLive(state->clip_)) continue;
    const auto& tracks = state->clip_->Tracks();
    state->targets_.resize(tracks.size());
    for (std::size_t i = 0; i < tracks.size(); ++i) {
      auto& target = state->targets_[i];
      if (!target) target = FindByPath(Owner(), tracks[i].path);  // what is missing may still come: worn things have bones too
      if (target) AddTrack(tracks[i], state->Time, state->Layer, state->weight_, *target, poses[target.Get()]);
    }
  }
  for (const auto& [object, pose] : poses) Show(pose, *object);
}
