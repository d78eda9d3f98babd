#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationState.h"
#include "engine/scene/Component.h"

// Moves the objects below its own as clips say. One clip of a layer plays at a time, apart from those that fade out;
// layers play side by side, and where two of them move the same object, the higher one wins.
class AnimationPlayer : public Component {
 public:
  void AddClip(std::shared_ptr<AnimationClip> clip, std::string name);  // in place of another one of that name
  void RemoveClip(std::string_view name);

  Ref<AnimationState> State(std::string_view name) const;                                   // none without such a clip
  const std::vector<std::unique_ptr<AnimationState>>& States() const { return states_; }  // in the order they were added

  // Both go on with a clip that plays already, start the others, and stop the rest of the layer.
  void Play(std::string_view name) { CrossFade(name, 0); }
  void CrossFade(std::string_view name, float seconds);
  void Stop();
  bool IsPlaying() const;
  void ShowPose();  // at once, for who changed a state's time and can't wait for the next frame

  void OnCreated() override;

 private:
  void Step(float seconds);

  std::vector<std::unique_ptr<AnimationState>> states_;
};
