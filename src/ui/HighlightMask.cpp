#include "ui/HighlightMask.h"

#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Template.h"
#include "ui/Sample.h"
#include "ui/widgets/PopupButton.h"

static const Registered<HighlightMask> registered;
static const Sample<HighlightMask> sample([](auto& mask) {
  Object& button = Templates::Find("PopupButton")->CopyTo(mask.Owner());
  button.Get<PopupButton>()->Text->SetText("Style my look");
  button.MoveToFirst();
  mask.Target = &button.UiRect();
});

void HighlightMask::SetButtonCallback(std::function<void()> maskCb, std::function<void()> bgCb) {
  MaskButtonCallback = std::move(maskCb);
  BackgroundButtonCallback = std::move(bgCb);
}

void HighlightMask::CoverTarget() {
  Mask->AnchorMin = Mask->AnchorMax = {0.5f, 0.5f};
  Mask->Pivot = Target->Pivot;
  Mask->SetSize(Target->Size());
  Mask->Owner().SetPosition(Target->Owner().Position());
}

void HighlightMask::OnMaskBtnClicked() {
  MaskButton->Owner().SetActive(false);
  BackgroundButton->Owner().SetActive(false);
  if (const auto callback = MaskButtonCallback) callback();  // a copy: it may end this mask
}

void HighlightMask::OnBgBtnClicked() {
  if (const auto callback = BackgroundButtonCallback) callback();
}

// The widget's screen may still be opening. One that has closed must not leave the player locked out.
void HighlightMask::OnLateFrame() {
  if (Target) CoverTarget();
  else Owner().Destroy();
}
