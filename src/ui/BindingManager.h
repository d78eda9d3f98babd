#pragma once
#include "base/Format.h"
#include "core/NotifyProperty.h"
#include "engine/ui/Button.h"
#include "engine/ui/Template.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/ImageBindAction.h"
#include "ui/widgets/PopupButton.h"

// How widgets show bound values. What a screen binds to a widget goes through the form for its kind.

template <>
struct CustomBinding<Text> {
  template <class Value>
  static void OnValueChanged(Text& text, const Value& value, const std::function<void()>&) { text.SetText(ToText(value)); }
  static void OnUnRegister(Text&) {}
};

template <>
struct CustomBinding<Toggle> {
  static void OnValueChanged(Toggle& toggle, bool on, const std::function<void()>&) { toggle.SetOn(on); }
  static void OnUnRegister(Toggle&) {}
};

template <>
struct CustomBinding<Button> {
  static void BindOnSelfChange(Button& button, Mortal* listener, std::function<void()> action) { button.Clicked.Connect(listener, std::move(action)); }
  static void OnUnRegister(Button& button) { button.RemoveAllListeners(); }  // those not made by a binding too
};

template <>
struct CustomBinding<PopupButton> {
  static void BindOnSelfChange(PopupButton& popup, Mortal* listener, std::function<void()> action) {
    CustomBinding<Button>::BindOnSelfChange(*popup.Button, listener, std::move(action));
  }
  static void OnUnRegister(PopupButton& popup) { CustomBinding<Button>::OnUnRegister(*popup.Button); }
};

// A sprite's name, or the path of a file. What is to happen afterwards happens once the picture is there.
template <>
struct CustomBinding<Image> {
  static void OnValueChanged(Image& image, const std::string& value, const std::function<void()>& shown) {
    ImageBindAction{{}, Templates::Sprites()}.OnValueChanged(image, value, shown);
  }
  static void OnUnRegister(Image& image) { ImageBindAction::OnUnRegister(image); }
};

template <>
struct CustomBinding<RawImage> {
  static void OnValueChanged(RawImage& image, const std::string& path, const std::function<void()>& shown) {
    RawImageBindAction().OnValueChanged(image, path, shown);
  }
  static void OnUnRegister(RawImage& image) { RawImageBindAction::OnUnRegister(image); }
};
