#pragma once
#include <functional>
#include <vector>

#include "base/Methods.h"
#include "ui/animations/AnimationProfile.h"

// A rating in stars, the last of which may be part full. A star's first child fills, and a group below it holds the lit star.
class StarController : public Component {
 public:
  std::vector<Ref<AnimationProfile>> StarList;  // each shows its star by the group "Show"
  int StarCount = 0;
  std::function<void()> OnAnimationEnd;
  float duration = 0.4f;  // seconds for each star
  struct Fields : FieldList<&StarController::StarList, &StarController::duration> {};

  void OnShow(float star);
  void OnAnimate(float star, std::function<void()> callback);  // one after the other, each with a tick
  void CheckCallback(int fromStar);  // the layout calls it for each star that is through; they count from 1
  struct Methods : MethodList<&StarController::CheckCallback> {};

  void OnStart() override;

 private:
  std::vector<Ref<AnimationProfile>> Lit(float rating);
};
