#include "engine/graphics/ScreenPicture.h"

#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"

namespace {

constexpr int TimesUntilSharp = 2;  // the renderer sets letters onto whole pixels once they stand still
constexpr Color AroundThePicture{0.1f, 0.08f, 0.11f, 1};

// Edges run out over the next pixel, and what is cut to whole pixels may lose half of one.
Rect WithEdges(const Rect& rect, float pixel) {
  if (rect.IsEmpty()) return rect;
  return {rect.x - 2 * pixel, rect.y - 2 * pixel, rect.width + 4 * pixel, rect.height + 4 * pixel};
}

bool OnlyFiguresMove(const Painter& now, const Painter& before) {
  bool areFigures = true;
  const auto look = [&](const DrawCommand& command, auto) { areFigures &= std::holds_alternative<DrawnFigures>(command.what); };
  return now.VisitChanges(before, look) && areFigures;
}

}  // namespace

bool ScreenPicture::TakeDown(const Ui& ui, const Viewport& view, bool mayFiguresWait) {
  std::swap(now_, before_);
  now_.Clear();
  ui.Draw(now_);
  if (std::exchange(view_, view) != view) Lose();
  const bool isNew = !now_.LooksLike(before_);
  hasWaited_ = mayFiguresWait && isNew && isShown_ && !hasWaited_ && OnlyFiguresMove(now_, before_);
  if (hasWaited_) return std::swap(now_, before_), false;  // the next frame is compared with what the window shows
  if (isNew) timesDrawn_ = 0;
  if (timesDrawn_ == TimesUntilSharp) return false;
  ++timesDrawn_;
  return true;
}

// What has changed the last time is drawn again, since its letters are sharp only now.
void ScreenPicture::Draw(Renderer& renderer, bool isPictureKept) {
  const Vec2 size = Screen::Size();
  const Rect whole{0, 0, size.x, size.y};
  Rect changed = whole;
  if (isPictureKept && isShown_) changed = WithEdges(renderer.Changed(now_, before_, view_, size), size.x / float(view_.width));
  renderer.DrawWithin(changed.Union(std::exchange(changed_, changed)).Intersection(whole), view_, size);
  renderer.Clear(AroundThePicture);
  renderer.Draw(now_, view_, size);
  renderer.DrawWithin(whole, view_, size);
  isShown_ = true;
}
