#include "engine/ui/Caret.h"

#include <cmath>

#include "engine/graphics/Painter.h"
#include "engine/loop/Engine.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

void Caret::Draw(Painter& painter) const {
  const bool isLit = std::fmod(Engine::Instance().Time.real, 1.) < 0.5;
  if (!Field || !Field->HasFocus() || !Field->Text || !isLit) return;
  const Text& text = *Field->Text;
  const ::Rect box = text.Rect().Rect();
  const Vec2 at = text.Rect().LocalPosition() - Rect().LocalPosition() + Vec2{box.x, box.y} + text.Layout()->CaretAt(Field->CaretPlace());
  painter.DrawBox({at.x - 1.5f, at.y, 3, text.Layout()->FontSize() * 1.2f}, {text.Color});
}
