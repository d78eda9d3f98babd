#include "ui/widgets/ContentSizeFitterEx.h"

#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"

static const Registered<ContentSizeFitterEx> registered;

void ContentSizeFitterEx::OnStart() {
  if (!Text) Text = Get<::Text>();
  CheckText();
}

void ContentSizeFitterEx::CheckText() {
  if (!RT) return;
  const float room = RT->Width() - WidthOffset;
  if (Text->PreferredWidth() < room) HorizontalFit = FitMode::PreferredSize;
  else if (HorizontalFit == FitMode::PreferredSize || held_ != Vec2{RT->Width(), WidthOffset}) Hold(room);
}

void ContentSizeFitterEx::Hold(float width) {
  Text->Rect().SetWidth(width);
  HorizontalFit = FitMode::Unconstrained;
  held_ = {RT->Width(), WidthOffset};
}
