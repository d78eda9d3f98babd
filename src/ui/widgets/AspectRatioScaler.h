#pragma once
#include <functional>

#include "engine/ui/RectTransform.h"

enum class Ratio { r9x21 = 0, r9x19 = 1, r9x16 = 2, r3x4 = 3 };

// Shrinks a part of a screen on devices that are wider than the one it was drawn for, and for notches.
class AspectRatioScaler : public Component {
 public:
  Ratio ReferenceRatio = Ratio::r9x19;
  Ref<RectTransform> SafeArea;  // may be missing
  float PositionOffet = 1;
  bool AdjustPosition = false;
  std::function<void()> OnUpdated;
  struct Fields : FieldList<&AspectRatioScaler::ReferenceRatio, &AspectRatioScaler::SafeArea, &AspectRatioScaler::PositionOffet,
                            &AspectRatioScaler::AdjustPosition> {};

  float Aspect() const { return aspect_; }              // width by height, of the screen that it was drawn for
  float DeviceApect() const { return deviceApect_; }    // and of this one

  void Execute();
  void OnEnabled() override { Execute(); }
  void Furnish() {}

 private:
  void Init();
  void UpdateUI();

  float aspect_ = 0, deviceApect_ = 0;
  Vec3 defaultScale_;
  Vec2 defaultPosition_;
  bool isInited_ = false;
};
