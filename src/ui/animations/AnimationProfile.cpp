#include "ui/animations/AnimationProfile.h"

#include <algorithm>
#include <stdexcept>

#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"

void AnimationProfile::Play(std::string_view name, std::function<void()> onAnimationEnd) {
  animationEvent_ = std::move(onAnimationEnd);
  const AnimationGroup group = Group(name);
  for (const auto& animation : group.animations) animation->Play();
  StopRoutine(callAnimationEnd_);
  callAnimationEnd_ = StartRoutine(End(group.animationEvent, group.eventDelay));
}

Routine AnimationProfile::End(LayoutEvent event, float delay) {
  co_await Seconds(delay);
  event.Invoke();
  if (const auto action = animationEvent_) action();
}

AnimationGroup AnimationProfile::GetAnimationGroup(std::string_view name) const {
  const auto found = std::ranges::find(animationGroups, name, &AnimationGroup::name);
  return found == animationGroups.end() ? AnimationGroup() : *found;
}

AnimationGroup& AnimationProfile::Group(std::string_view name) {
  const auto found = std::ranges::find(animationGroups, name, &AnimationGroup::name);
  if (found != animationGroups.end()) return *found;
  return animationGroups.emplace_back(AnimationGroup{std::string(name)});
}

namespace {

// One animation of a group, or several of its kind.
void AddAnimations(AnimationGroup& group, Object& owner, const LayoutType& type, const JsonView& json) {
  for (std::size_t i = 0; i < json.Size(); ++i) AddAnimations(group, owner, type, json.At(i));
  if (json.Kind() != JsonKind::Object) return;
  Component& added = owner.Attach(*type.component);
  group.animations.emplace_back(&dynamic_cast<BaseAnimation&>(added));
  for (const auto& [field, value] : json.Members()) layout::SetField(added, type, field, value);
}

}  // namespace

bool AnimationProfile::SetFromLayout(std::string_view name, const JsonView& json) {
  if (json.Kind() != JsonKind::Object) return false;
  AnimationGroup& group = Group(name);
  for (const auto& [key, value] : json.Members()) {
    std::string call;
    if (key == "eventDelay" && value.Read(group.eventDelay)) continue;
    if (key == "onEnd" && value.Read(call) && group.animationEvent.Wire(call, Owner())) continue;
    const LayoutType* type = LayoutType::Of(key);
    if (!type) throw std::runtime_error("can't have this " + std::string(key));
    AddAnimations(group, Owner(), *type, value);
  }
  return true;
}
