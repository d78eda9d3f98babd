// What the dress-up screen shows of its lessons: one bubble beside what it speaks of.
#include "base/Contains.h"
#include "data/GlobalNamingText.h"
#include "dressup/DressupBackgroundView.h"
#include "dressup/DressupView.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

namespace {

bool IsPanelCovered() { return bool(UIViewController::Instance().GetView<IDressupPanel>()); }

bool SpeaksOfPanel(DressupHint hint) {
  constexpr DressupHint hints[] = {DressupHint::ReadRequirements, DressupHint::FirstProduct, DressupHint::ReadRequirementsAgain,
                                   DressupHint::SecondProduct, DressupHint::OtherRequirements};
  return Contains(hints, hint);
}

}  // namespace

void DressupView::BindHints() {
  Follow<&DressupViewModel::Hint>([this] { ShowHint(); });
  UIViewController::Instance().ViewsChanged.Connect(this, [this] {
    if (isHintHidden_ == CanShow(ViewModel().Hint())) ShowHint();
  });
}

// Bubbles stand in front of every screen of their layer.
bool DressupView::CanShow(DressupHint hint) const {
  return IStage::Top() == this && !(IsPanelCovered() && SpeaksOfPanel(hint));
}

void DressupView::ShowHint() {
  if (shownBubble_) shownBubble_->SetActive(false, true);
  if (taught_) UIEffectManager::Instance()->DisableHighlight(*taught_);
  shownBubble_ = nullptr, taught_ = nullptr;
  const auto texts = GlobalNamingText();
  const auto tapped = [](const Ref<Button>& button) { return MaskParam{true, true, [button] { button->Click(); }, nullptr}; };
  const auto rect = [](const auto& widget) -> ::RectTransform& { return widget->Owner().UiRect(); };
  const DressupHint hint = ViewModel().Hint();
  isHintHidden_ = !CanShow(hint);
  if (isHintHidden_) return;
  switch (hint) {
    case DressupHint::ReadRequirements:
    case DressupHint::ReadRequirementsAgain: return Teach(CheckRequirementBubble, texts->CheckRequirementBubble(), rect(ReviewBtn), {});
    case DressupHint::OtherRequirements: return Teach(CheckRequirementBubble, texts->ContinueOtherRequirementBubble(), rect(ReviewBtn), {});
    case DressupHint::FirstProduct:
    case DressupHint::SecondProduct: return Teach(nullptr, "", rect(DressupElementListAdapter), {});
    case DressupHint::WornItems:
      return Teach(CheckEquippedItemBubble, texts->CheckEquippedItemsBubble(), rect(UserEquipmentBtn), tapped(UserEquipmentBtn));
    case DressupHint::Undo: return Teach(CheckUndoBubble, texts->UndoBubble(), rect(UsePreviousBtn), tapped(UsePreviousBtn));
    case DressupHint::FirstZoom: return Teach(ZoomBubble, texts->ZoomBubble1(), rect(ZoomBtn), tapped(ZoomBtn));
    case DressupHint::SecondZoom: return Teach(ZoomBubble, texts->ZoomBubble2(), rect(ZoomBtn), tapped(ZoomBtn));
    case DressupHint::ThirdZoom: return Teach(ZoomBubble, texts->ZoomBubble3(), rect(ZoomBtn), tapped(ZoomBtn));
    case DressupHint::Rotation:
      if (backdrop_)
        Teach(RotationTutorialBubble, texts->RotationBubble(), rect(backdrop_->DragDetector), {true, true, nullptr, nullptr, true});
      return;
    case DressupHint::TakeOff:         // the list of worn items shows these two
    case DressupHint::LeaveWornItems:
    case DressupHint::None: return;
  }
}

// A tap beside the target only lets the bubble say it again.
void DressupView::Teach(const Ref<BubbleText>& bubble, std::string text, ::RectTransform& target, const MaskParam& mask) {
  if (!target.Owner().IsActive()) return;
  taught_ = &target;
  shownBubble_ = bubble;
  MaskParam param = mask;
  if (bubble) {
    bubble->SetText(std::move(text));
    bubble->SetActive(true, true);
    param.bgCallback = Weakly(bubble.Get(), [bubble] { bubble->Replay(); });
  }
  UIEffectManager::Instance()->Highlight(target, mask.withMask, param);
}
