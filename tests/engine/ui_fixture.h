#pragma once
#include <gtest/gtest.h>

#include "engine/input/Gestures.h"
#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

// An engine with one canvas of the reference size. Places are measured from the lower left corner of the screen.
class UiTest : public testing::Test {
 protected:
  template <class Widget>
  Widget& Make(std::string name, Rect place, Object* parent = nullptr) {
    Object& object = (parent ? *parent : canvas).AddChild(std::move(name));
    RectTransform& rect = object.UiRect();
    rect.AnchorMin = rect.AnchorMax = rect.Pivot = {0, 0};
    rect.AnchoredPosition = {place.x, place.y};
    rect.SizeDelta = place.Size();
    return object.Add<Widget>();
  }
  Image& MakeBox(std::string name, Rect place, Object* parent = nullptr) {
    Image& box = Make<Image>(std::move(name), place, parent);
    box.Box = BoxStyle();
    return box;
  }

  Engine engine;
  Object& canvas = engine.Scene().AddChild("canvas").Add<Canvas>().Owner();
};
