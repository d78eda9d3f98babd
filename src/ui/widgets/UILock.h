#pragma once
#include <functional>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"

// Locks a button or a tab until the player has come far enough. A tap on it then does something else: mostly it says when
// that will be.
class UILock : public Component {
 public:
  // Any of them may be missing, but not the icon.
  Ref<Toggle> TargetToggle;
  Ref<Button> TargetButton;
  Ref<Image> TargetImage, LockIcon;
  Color LockColor;  // white: the image keeps its own
  bool DisplayIconWhenLock = true;
  struct Fields : FieldList<&UILock::TargetToggle, &UILock::TargetButton, &UILock::TargetImage, &UILock::LockIcon, &UILock::LockColor,
                            &UILock::DisplayIconWhenLock> {};

  static bool AreLocksOn();  // on this device
  // Nothing happens when it is so already, or when locks are switched off on this device.
  void SetLock(bool isLock, std::function<void()> lockAction);
  bool IsLocked() const { return isLocked_; }

  void OnStart() override { TryInit(); }
  void Furnish();

 private:
  void TryInit();
  void ShowLock();
  Button& MakeMask();

  Color defaultColor_;
  bool inited_ = false, isLocked_ = false;
  Ref<Button> maskBtn_;
  std::function<void()> onButtonClicked_;
};
