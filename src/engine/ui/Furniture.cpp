#include "engine/ui/Furniture.h"

#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

namespace furniture {

void Background(Object& widget, std::string_view style) {
  if (!widget.Get<Graphic>()) widget.Add<Image>().SetStyle(style);
}

RectTransform& Area(Object& parent, std::string_view name) {
  RectTransform& rect = parent.AddChild(std::string(name)).UiRect();
  rect.Stretch();
  return rect;
}

Image& Box(Object& parent, std::string_view name, std::string_view style) {
  Image& box = Area(parent, name).Owner().Add<Image>();
  box.SetStyle(style);
  return box;
}

Text& Label(Object& parent, std::string_view name, std::string_view style) {
  Text& label = Area(parent, name).Owner().Add<Text>();
  label.SetStyle(style);
  return label;
}

}  // namespace furniture
