#pragma once
#include <optional>

#include "engine/data/Math.h"
#include "engine/scene/Component.h"

class Camera;
class Object;
class Painter;
class RectTransform;

enum class RenderMode { ScreenSpaceOverlay, ScreenSpaceCamera, WorldSpace };

// A sheet of widgets. One without a canvas above it lies over the whole screen, scaled so that the reference screen fits;
// its world coordinates are the screen's pixels. One within another canvas can be lifted above its surroundings.
class Canvas : public Component {
 public:
  using IsWidget = void;
  ::RenderMode RenderMode = ::RenderMode::ScreenSpaceOverlay;
  Ref<Object> WorldCamera;
  int SortingOrder = 0;          // higher ones lie in front; overlays lie in front of all others
  bool OverrideSorting = false;  // for a canvas within another: its order counts among the others in there, whose own is 0
  Vec2 ReferenceSize{1080, 2340};
  struct Fields : FieldList<&Canvas::RenderMode, &Canvas::WorldCamera, &Canvas::SortingOrder, &Canvas::OverrideSorting,
                            &Canvas::ReferenceSize> {};

  bool IsRoot() const;
  Ref<Camera> SeenBy() const;  // the camera that it hangs on; none lies on the screen itself
  float ScaleFactor() const;  // pixels for each unit
  void Furnish() {}
  void Fit();                 // to the screen; by itself when it is made and when the screen changes

  void Draw(Painter& painter) const;            // with what is lifted within it
  Ref<class Graphic> GraphicAt(Vec2 screen) const;  // the topmost that catches the pointer there

  static Ref<Canvas> Of(const Object& widget);  // the nearest one at or above it

  void OnCreated() override { Fit(); }
  void OnEnabled() override;
  void OnDisabled() override;
};

// In the widget's own coordinates, whose origin is its pivot. None when it is squashed flat.
std::optional<Vec2> ScreenToLocal(const RectTransform& rect, Vec2 screen);
