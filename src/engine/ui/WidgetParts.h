#pragma once
#include <utility>
#include <vector>

class CanvasGroup;
class Canvas;
class Component;
class Graphic;
class LayoutController;
class LayoutElement;
class Mask;
class Object;
class Selectable;
class SizeSource;

// The components of a widget that drawing and layout ask for every frame, looked up once.
struct WidgetParts {
  ::Graphic* Graphic = nullptr;
  ::CanvasGroup* Group = nullptr;
  ::Canvas* Canvas = nullptr;
  ::Mask* Mask = nullptr;
  ::Selectable* Selectable = nullptr;
  ::LayoutElement* Element = nullptr;
  std::vector<std::pair<const SizeSource*, const Component*>> Sources;
  std::vector<LayoutController*> Controllers;

  static WidgetParts Of(const Object& widget);
};
