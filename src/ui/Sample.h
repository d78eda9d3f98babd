#pragma once
#include <functional>
#include <string_view>

#include "base/NameOf.h"
#include "engine/scene/Object.h"

// What a screen or a widget is given to show in the gallery, since no game runs around it. Written beside its registration:
//   static const Sample<SliderWithText> sample([](auto& slider) { slider.SetProgress(3, 10); });
template <class T>
struct Sample {
  explicit Sample(void (*fill)(T& one));
};

void AddSample(std::string_view type, std::function<void(Object& piece)> fill);
void ShowSample(std::string_view type, Object& piece);  // nothing for those that have none

template <class T>
Sample<T>::Sample(void (*fill)(T& one)) {
  AddSample(NameOfType<T>(), [fill](Object& piece) { fill(*piece.Get<T>()); });
}
