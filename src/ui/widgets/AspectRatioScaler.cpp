#include "ui/widgets/AspectRatioScaler.h"

#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Screen.h"

static const Registered<AspectRatioScaler> registered;

namespace {

float AspectOf(Ratio ratio) {
  switch (ratio) {
    case Ratio::r9x21: return 9 / 21.f;
    case Ratio::r9x19: return 9 / 19.f;
    case Ratio::r9x16: return 1.5f;  // not 9 / 16: layouts are drawn for it
    case Ratio::r3x4: return 0.75f;
  }
  return 0;
}

}  // namespace

void AspectRatioScaler::Execute() {
  if (!isInited_) Init();
  UpdateUI();
}

void AspectRatioScaler::Init() {
  aspect_ = AspectOf(ReferenceRatio);
  defaultPosition_ = Owner().UiRect().AnchoredPosition;
  defaultScale_ = Owner().LocalScale();
  isInited_ = true;
}

void AspectRatioScaler::UpdateUI() {
  deviceApect_ = Screen::Aspect();
  if (AdjustPosition) Owner().UiRect().AnchoredPosition = {0, defaultPosition_.y * (aspect_ / deviceApect_) * PositionOffet};
  const float unsafe = SafeArea ? SafeArea->AnchorMin.y + 1 - SafeArea->AnchorMax.y : 0, less = deviceApect_ - aspect_ + unsafe;
  Owner().SetLocalScale(defaultScale_ - Vec3(less, less, less));
  if (OnUpdated) OnUpdated();
}
