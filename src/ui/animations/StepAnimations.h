#pragma once
#include <string>
#include <vector>

#include "engine/ui/Animator.h"
#include "engine/ui/Event.h"
#include "ui/animations/BaseAnimation.h"

// What happens at one moment of a group: after its delay, all at once.

// Calls a method of the screen.
class CallbackAnimation : public BaseAnimation {
 public:
  LayoutEvent callback, stopCallback;
  struct Fields : JoinedFields<BaseAnimation::Fields, FieldList<&CallbackAnimation::callback, &CallbackAnimation::stopCallback>> {};

  void Stop() override;
  Routine Animate() override;
};

// Shows objects, or hides them. Before that they are the other way round.
class SetActiveAnimation : public BaseAnimation {
 public:
  std::vector<Ref<Object>> target;
  bool endState = true;
  struct Fields : JoinedFields<BaseAnimation::Fields, FieldList<&SetActiveAnimation::target, &SetActiveAnimation::endState>> {};

  Routine Animate() override;

 private:
  void Switch(bool active) const;
};

// Lets an animator play a state. Before that it stands still on the state's first frame.
class TriggerAnimation : public BaseAnimation {
 public:
  Ref<Animator> animator;
  std::string stateName;
  float speed = 1;
  struct Fields : JoinedFields<BaseAnimation::Fields, FieldList<&TriggerAnimation::animator, &TriggerAnimation::stateName,
                                                                  &TriggerAnimation::speed>> {};

  void Stop() override;
  Routine Animate() override;
};
