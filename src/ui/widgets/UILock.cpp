#include "ui/widgets/UILock.h"

#include "engine/scene/Object.h"
#include "engine/ui/Furniture.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/RectTransform.h"
#include "player/UserPreferenceService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"

static const Registered<UILock> registered;

bool UILock::AreLocksOn() {
  const auto preferences = Service<UserPreferenceService>().Get();
  return !preferences || !preferences->HasKey("FeatureLock") || preferences->GetBool("FeatureLock");
}

void UILock::Furnish() { LockIcon = &layout::MakeChild(Owner(), "LockIcon").Add<Image>(); }

void UILock::TryInit() {
  if (std::exchange(inited_, true)) return;
  if (TargetImage) defaultColor_ = TargetImage->Color;
  LockIcon->Owner().SetActive(false);
}

void UILock::SetLock(bool isLock, std::function<void()> lockAction) {
  if (!AreLocksOn() || isLock == isLocked_) return;
  TryInit();
  onButtonClicked_ = std::move(lockAction);
  isLocked_ = isLock;
  ShowLock();
}

void UILock::ShowLock() {
  if (TargetToggle) TargetToggle->Interactable = !isLocked_;
  if (TargetButton) TargetButton->Interactable = !isLocked_;
  if (TargetImage && !isLocked_) TargetImage->Color = defaultColor_;
  if (TargetImage && isLocked_ && LockColor != Color()) TargetImage->Color = LockColor;
  LockIcon->Owner().SetActive(isLocked_ && DisplayIconWhenLock);
  if (isLocked_ && !maskBtn_) maskBtn_ = &MakeMask();
  if (maskBtn_) maskBtn_->Owner().SetActive(isLocked_);
}

// An unseen button over the locked widget. It takes the widget's place once the layout has settled.
Button& UILock::MakeMask() {
  Object& mask = layout::MakeChild(*Owner().Parent(), "MaskBtn");
  mask.Add<LayoutElement>().IgnoreLayout = true;
  mask.Add<Image>().Color = Color(1, 1, 1, 0.001f);
  Button& button = mask.Add<Button>();
  button.Clicked.Connect(this, [this] { if (onButtonClicked_) onButtonClicked_(); });
  const auto copy = [](const auto& from, auto& to) { to = from; };
  const auto cover = [this, &mask, copy] { RectTransform::Fields::ForEach(std::as_const(Owner().UiRect()), mask.UiRect(), copy); };
  if (const auto game = GameManager::Instance()) game->DelayFrame(2, Weakly(&button, Weakly(this, cover)));
  return button;
}
