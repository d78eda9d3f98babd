#pragma once
#include <memory>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "engine/data/AnimationClip.h"

class Object;

class AnimationState;

// What a component learns of an event of a clip that plays on its object.
struct AnimationEvent {
  std::string method;
  Ref<Mortal> reference;
  Ref<AnimationState> state;
};

class AnimationListener {
 public:
  virtual ~AnimationListener() = default;
  virtual void OnAnimationEvent(const AnimationEvent& event) = 0;
};

// How far an animation player has come with one of its clips. Its time, speed, wrap and layer may be changed at any moment.
class AnimationState : public Mortal {
 public:
  AnimationState(std::string name, std::shared_ptr<AnimationClip> clip)
      : Wrap(clip->Wrap), name_(std::move(name)), clip_(std::move(clip)) {}

  float Time = 0, Speed = 1;
  ClipWrap Wrap;
  int Layer = 0;

  const std::string& Name() const { return name_; }
  const std::shared_ptr<AnimationClip>& Clip() const { return clip_; }
  float Length() const { return clip_->Length(); }
  bool IsPlaying() const { return isPlaying_; }

 private:
  friend class AnimationPlayer;
  void FadeIn(float seconds);
  void FadeOut(float seconds);
  void Stop();  // and back to the start
  void Advance(float seconds, std::vector<AnimationEvent>& reached);

  std::string name_;
  std::shared_ptr<AnimationClip> clip_;
  bool isPlaying_ = false;
  float weight_ = 0, fading_ = 0;     // its share of the pose, and what that gains in a second
  std::vector<Ref<Object>> targets_;  // one for each track of the clip
};
