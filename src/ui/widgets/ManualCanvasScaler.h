#pragma once
#include "engine/data/Math.h"
#include "engine/scene/Component.h"

enum class ScreenScaleType { WidthOrHeight = 0, Shrink = 1 };

// How this screen compares with the one that the game was drawn for.
namespace ManualCanvasScalerSettings {

inline constexpr int ReferenceScreenWidth = 1080, ReferenceScreenHeight = 2340;

Vec2 NormalizedScreenSize();  // scaled so that it just covers the reference screen
Vec2 GetAspect(bool normalized);
float GetScale(float scalerMatchWidthOrHeight, bool normalizeToReference);  // 0 goes by the width, 1 by the height

}  // namespace ManualCanvasScalerSettings

// Makes a part of a screen larger on screens of another shape; once, when it is made.
class ManualCanvasScaler : public Component {
 public:
  ScreenScaleType scaleReference = ScreenScaleType::WidthOrHeight;
  float scaler = 0.5f;  // 0 goes by the width, 1 by the height
  struct Fields : FieldList<&ManualCanvasScaler::scaleReference, &ManualCanvasScaler::scaler> {};

  float Evaluate();
  void OnCreated() override;
};
