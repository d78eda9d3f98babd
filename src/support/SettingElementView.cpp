#include "support/SettingElementView.h"

#include "ui/Sample.h"

static const Registered<SettingElementView> registered;
static const Registered<SettingRows> registeredRows;
static const Sample<SettingElementView> sample([](auto& view) {
  static SettingElementViewModel row;
  row.Title = "Sound", row.TitleIcon = "setting_sound", row.ShowToggle = true;
  row.SetIsOn(true);
  view.SetItemData(&row, 0);
});

void SettingElementViewModel::SetIsOn(bool isOn) {
  isOn_ = isOn;
  OnPropertyChanged<&SettingElementViewModel::IsOn>();
}

// Most taps put other rows in the place of this one.
void SettingElementViewModel::OnBtnClicked() {
  if (const auto clicked = OnClicked) clicked(*this);
}

void SettingElementView::ShowItem() {
  const SettingElementViewModel& row = ViewModel();
  TitleIcon->Owner().SetActive(!row.TitleIcon.empty());
  EnterIcon->Owner().SetActive(row.ShowEnterIcon);
  ToggleContainer->SetActive(row.ShowToggle);
  Follow<&SettingElementViewModel::TitleIcon>(TitleIcon);
  Follow<&SettingElementViewModel::Title>(Title);
  Follow<&SettingElementViewModel::Value>(Value);
  OnTap<&SettingElementView::Btn>([this] { ViewModel().OnBtnClicked(); });
  OnTap<&SettingElementView::ToggleButton>([this] { ViewModel().OnBtnClicked(); });
  isShown_ = false;
  Follow<&SettingElementViewModel::IsOn>([this](bool isOn) { ShowToggle(isOn); });
}

void SettingElementView::ShowToggle(bool isOn) {
  const float place = isOn ? 45 : -47;
  const auto move = [this](float x) { Toggle->AnchoredPosition.x = x; };
  ToggleBG->Color = isOn ? ToggleOnColor : ToggleOffColor;
  slide_.Kill();
  if (!std::exchange(isShown_, true)) return move(place);
  slide_ = Tween::To(this, [this] { return Toggle->AnchoredPosition.x; }, move, place, 0.4f);
}
