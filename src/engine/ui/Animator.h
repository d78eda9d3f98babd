#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

class Object;

// Movements by name that many widgets share.
struct AnimatorController {
  struct State {
    std::string Name;
    float Seconds = 0.3f;
    bool Loop = false;
    std::function<void(Object& object, float part)> Show;  // from 0 to 1
  };
  std::vector<State> States;
  const State* Find(std::string_view name) const;
};

// Plays the states of a controller on its object.
class Animator : public Component {
 public:
  std::shared_ptr<const AnimatorController> Controller;
  float Speed = 1;  // 0 freezes the movement where it is
  struct Fields : FieldList<&Animator::Controller, &Animator::Speed> {};

  void Play(std::string_view state);  // from its start, and shows that at once; an unknown state changes nothing
  void SetTrigger(std::string_view name) { Play(name); }
  bool IsPlaying(std::string_view state) const;
  void OnFrame() override;

 private:
  std::string state_;
  float time_ = 0;
  bool playing_ = false;
};
