#pragma once
#include "engine/data/Curve.h"
#include "engine/ui/Image.h"

// A ring that fills and empties while the player waits.
class LoadingIconAnimation : public Component {
 public:
  Ref<Image> loadingIcon;
  Curve animCurve = Curve::EaseInOut();
  float animationDuration = 0.8f;  // in seconds, to fill up
  struct Fields : FieldList<&LoadingIconAnimation::loadingIcon, &LoadingIconAnimation::animCurve,
                            &LoadingIconAnimation::animationDuration> {};

  void Furnish();
  void OnEnabled() override { t = 0; }
  void OnFrame() override;

 private:
  float t = 0;  // how often it has filled or emptied
};
