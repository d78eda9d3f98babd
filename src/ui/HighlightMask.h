#pragma once
#include <functional>

#include "base/Methods.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"

// Darkens the screen around the widget that a tutorial speaks of, and catches all taps: those on the widget and those beside it.
class HighlightMask : public Component {
 public:
  Ref<RectTransform> Mask, Background;  // the window over the widget, and all around it
  Ref<Button> MaskButton, BackgroundButton;
  struct Fields : FieldList<&HighlightMask::Mask, &HighlightMask::Background, &HighlightMask::MaskButton, &HighlightMask::BackgroundButton> {};

  Ref<RectTransform> Target;
  std::function<void()> MaskButtonCallback, BackgroundButtonCallback;
  void SetButtonCallback(std::function<void()> maskCb, std::function<void()> bgCb);

  void OnMaskBtnClicked();  // no longer catches anything
  void OnBgBtnClicked();
  struct Methods : MethodList<&HighlightMask::OnMaskBtnClicked, &HighlightMask::OnBgBtnClicked> {};

  void OnLateFrame() override;

 private:
  void CoverTarget();
};
