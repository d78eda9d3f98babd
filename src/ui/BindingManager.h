#pragma once
#include "base/Format.h"
#include "core/NotifyProperty.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Template.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/ImageBindAction.h"
#include "ui/widgets/PopupButton.h"

// All that can be bound to a property, or tells what the player does:
//
//   Text                    shows any value as text
//   Image                   a sprite, its name, or the path of a picture
//   RawImage                a texture, or the path of a picture
//   Toggle                  is on or off; the player changes it
//   Slider, InputField      a number, a text; the player changes them
//   ProgressBar             percent
//   a list's adapter        the entries of a list
//   Object                  is there or not
//   ActiveOf(widget)        the same for the object of any widget
//   InteractableOf(widget)  can be used, or is greyed out
//   Button, PopupButton     the player taps them

template <>
struct CustomBinding<Text> {
  template <class Value>
  static void OnValueChanged(Text& text, const Value& value, const std::function<void()>&) { text.SetText(ToText(value)); }
  static void OnUnRegister(Text&) {}
};

// Its listeners hear of a bound change too.
template <>
struct CustomBinding<Toggle> {
  static Signal<bool>& Changed(Toggle& toggle) { return toggle.Changed; }
  static void OnValueChanged(Toggle& toggle, bool on, const std::function<void()>&) { toggle.SetOn(on); }
  static void OnUnRegister(Toggle&) {}
};

template <>
struct CustomBinding<Slider> {
  static Signal<float>& Changed(Slider& slider) { return slider.Changed; }
  static void OnValueChanged(Slider& slider, float value, const std::function<void()>&) { slider.SetValueSilently(value); }
  static void OnUnRegister(Slider&) {}
};

template <>
struct CustomBinding<InputField> {
  static Signal<std::string>& Changed(InputField& field) { return field.Changed; }
  static void OnValueChanged(InputField& field, const std::string& text, const std::function<void()>&) { field.SetValue(text); }
  static void OnUnRegister(InputField&) {}
};

template <>
struct CustomBinding<ProgressBar> {
  static void OnValueChanged(ProgressBar& bar, float percent, const std::function<void()>&) { bar.SetProgress(percent); }
  static void OnUnRegister(ProgressBar&) {}
};

template <>
struct CustomBinding<Object> {
  static void OnValueChanged(Object& object, bool isThere, const std::function<void()>&) { object.SetActive(isThere); }
  static void OnUnRegister(Object&) {}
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

// What is to happen afterwards happens once the picture is there, or can't be had.
template <>
struct CustomBinding<Image> {
  static void OnValueChanged(Image& image, const std::string& nameOrPath, const std::function<void()>& shown) {
    ImageBindAction{{}, Templates::Sprites()}.OnValueChanged(image, nameOrPath, shown);
  }
  static void OnValueChanged(Image& image, const std::shared_ptr<Sprite>& sprite, const std::function<void()>& shown) {
    ImageBindAction::OnUnRegister(image);
    image.SetSprite(sprite);
    if (shown) shown();
  }
  static void OnUnRegister(Image& image) { ImageBindAction::OnUnRegister(image); }
};

template <>
struct CustomBinding<RawImage> {
  static void OnValueChanged(RawImage& image, const std::string& path, const std::function<void()>& shown) {
    RawImageBindAction().OnValueChanged(image, path, shown);
  }
  static void OnValueChanged(RawImage& image, const std::shared_ptr<Texture>& texture, const std::function<void()>& shown) {
    RawImageBindAction::OnUnRegister(image);
    image.SetTexture(texture);
    if (shown) shown();
  }
  static void OnUnRegister(RawImage& image) { RawImageBindAction::OnUnRegister(image); }
};

template <class List> concept ShowsEntries = requires(List& list, typename List::Items items) { list.ShowItems(items); };

template <ShowsEntries List>
struct CustomBinding<List> {
  using Items = typename List::Items;
  static void OnValueChanged(List& list, const Items& items, const std::function<void()>&) { list.ShowItems(items); }
  static void OnValueChanged(List& list, const std::shared_ptr<Items>& items, const std::function<void()>&) { list.ShowItems(items ? *items : Items()); }
  static void OnUnRegister(List&) {}
};

template <class Widget>
auto ActiveOf(const Ref<Widget>& widget) {
  return [widget](bool isThere) { widget->Owner().SetActive(isThere); };
}

template <class Widget>
auto InteractableOf(const Ref<Widget>& widget) {
  return [widget](bool canBeUsed) {
    if constexpr (requires { widget->Interactable; }) widget->Interactable = canBeUsed;
    else widget->Button->Interactable = canBeUsed;
  };
}
