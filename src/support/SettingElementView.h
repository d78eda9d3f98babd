#pragma once
#include "engine/loop/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/lists/ElementRows.h"

// One line of the settings: it opens a page, does something, or is a switch.
class SettingElementViewModel : public UICollectionViewModel {
 public:
  std::string Title, Value, TitleIcon;
  bool ShowEnterIcon = false, ShowToggle = false;
  std::function<void(SettingElementViewModel& row)> OnClicked;

  bool IsOn() const { return isOn_; }
  void SetIsOn(bool isOn);
  void OnBtnClicked();

 private:
  bool isOn_ = false;
};

class SettingElementView : public UICollectionView<SettingElementViewModel> {
 public:
  Ref<Button> Btn, ToggleButton;
  Ref<Image> TitleIcon, EnterIcon, ToggleBG;
  Ref<::Text> Title, Value;
  Ref<Object> ToggleContainer;
  Ref<::RectTransform> Toggle;  // its knob
  Color ToggleOnColor, ToggleOffColor;
  struct Fields : ViewFields<&SettingElementView::Btn, &SettingElementView::ToggleButton, &SettingElementView::TitleIcon,
                             &SettingElementView::EnterIcon, &SettingElementView::ToggleBG, &SettingElementView::Title,
                             &SettingElementView::Value, &SettingElementView::ToggleContainer, &SettingElementView::Toggle,
                             &SettingElementView::ToggleOnColor, &SettingElementView::ToggleOffColor> {};

  void ShowItem() override;

 private:
  void ShowToggle(bool isOn);

  Tween slide_;
  bool isShown_ = false;  // from then on the knob moves
};

class SettingRows : public ElementRows<SettingElementView> {};
