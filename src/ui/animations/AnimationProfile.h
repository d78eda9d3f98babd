#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/Event.h"
#include "ui/animations/BaseAnimation.h"

class JsonView;

struct AnimationGroup {
  std::string name;
  std::vector<Ref<BaseAnimation>> animations;
  float eventDelay = 0;  // seconds until the group counts as over
  LayoutEvent animationEvent;  // it is over; "onEnd" in layouts
  struct Fields : FieldList<&AnimationGroup::name, &AnimationGroup::animations, &AnimationGroup::eventDelay,
                            &AnimationGroup::animationEvent> {};
};

// The movements of a screen or a widget that code plays by name. The layout says what they are:
//
//   "AnimationProfile": { "Close": { "ScaleAnimation": { "target": "Card", ... }, "eventDelay": 0.3, "onEnd": "ClosePanel" } }
//
// What the layout leaves out is a group without movement: it ends at once, so that whoever waits for its end goes on.
class AnimationProfile : public Component {
 public:
  std::vector<AnimationGroup> animationGroups;
  struct Fields : FieldList<&AnimationProfile::animationGroups> {};

  void Play(std::string_view name, std::function<void()> onAnimationEnd = nullptr);
  AnimationGroup GetAnimationGroup(std::string_view name) const;  // an empty one when there is none

  void Furnish() {}
  bool SetFromLayout(std::string_view name, const JsonView& group);

 private:
  AnimationGroup& Group(std::string_view name);
  Routine End(LayoutEvent event, float delay);

  std::function<void()> animationEvent_;  // of the last play
  Routines::Id callAnimationEnd_ = 0;
};
