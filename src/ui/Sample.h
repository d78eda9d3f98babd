#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/NameOf.h"
#include "engine/scene/Object.h"
#include "ui/UIViewController.h"

// What a screen or a widget is given to show in the gallery, since no game runs around it. Written beside its registration:
//   static const Sample<SliderWithText> sample([](auto& slider) { slider.SetProgress(3, 10); });
//   static const Sample<SliderWithText> full("full", [](auto& slider) { slider.SetProgress(10, 10); });  // "SliderWithText full"
template <class T>
struct Sample {
  explicit Sample(void (*fill)(T& one)) : Sample("", fill) {}
  Sample(std::string_view state, void (*fill)(T& one));
};

void AddSample(std::string_view type, std::string_view state, std::function<void(Object& piece)> fill, std::function<void()> open);
std::vector<std::string> SamplesOf(std::string_view type);  // by name; the type's own comes first, even if it has nothing to show
std::string_view TypeOfSample(std::string_view name);
void ShowSample(std::string_view name, Object& piece);  // nothing for those that have none
void OpenSample(std::string_view name);                 // a screen, among the others, as the game does

template <class T>
Sample<T>::Sample(std::string_view state, void (*fill)(T& one)) {
  std::function<void()> open;
  if constexpr (requires { typename T::ModelType; })
    open = [fill] { UIViewController::Instance().LoadView<T>([fill = std::function(fill)](auto& view, auto&) { fill(view); }); };
  AddSample(NameOfType<T>(), state, [fill](Object& piece) { fill(*piece.Get<T>()); }, std::move(open));
}
