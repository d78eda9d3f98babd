#include "engine/ui/WidgetParts.h"

#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Selectable.h"

WidgetParts WidgetParts::Of(const Object& widget) {
  WidgetParts parts{widget.Get<::Graphic>().Get(), widget.Get<CanvasGroup>().Get(), widget.Get<::Canvas>().Get(),
                    widget.Get<::Mask>().Get(),    widget.Get<::Selectable>().Get(), widget.Get<LayoutElement>().Get(), {}, {}};
  for (const auto& source : widget.GetAll<SizeSource>())
    parts.Sources.emplace_back(source.Get(), dynamic_cast<const Component*>(source.Get()));
  for (const auto& controller : widget.GetAll<LayoutController>()) parts.Controllers.push_back(controller.Get());
  return parts;
}
