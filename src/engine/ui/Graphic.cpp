#include "engine/ui/Graphic.h"

#include "engine/scene/Object.h"

RectTransform& Graphic::Rect() const { return Owner().UiRect(); }
