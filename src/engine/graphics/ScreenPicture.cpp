#include "engine/graphics/ScreenPicture.h"

#include <algorithm>

#include "engine/graphics/GlContext.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"

namespace {

constexpr int TimesUntilSharp = 2;  // the renderer sets letters onto whole pixels once they stand still
constexpr Color AroundThePicture{0.1f, 0.08f, 0.11f, 1};

// Edges run out over the next pixels, and what is cut to whole pixels may lose half of one.
Rect WithEdges(const Rect& rect, float pixel) {
  if (rect.IsEmpty()) return rect;
  return {rect.x - 3 * pixel, rect.y - 3 * pixel, rect.width + 6 * pixel, rect.height + 6 * pixel};
}

bool OnlyFiguresMove(const Painter& now, const Painter& before) {
  bool areFigures = true;
  const auto look = [&](const DrawCommand& command, auto) { areFigures &= IsFigure(command); };
  return now.VisitChanges(before, look) && areFigures;
}

}  // namespace

// Breathing moves her by more than the samples of a pixel can show only a few times in a second. Then there is time to draw them all.
void ScreenPicture::SlowDown(FigurePace pace, bool takeTurns) {
  constexpr float Unseen = 1.f / SmoothSamples, Little = 1;  // pixels
  if (takeTurns) turn_ = 1 - turn_;
  now_.MatchFigures(before_, [&](DrawnFigures& now, const DrawnFigures& old, int number) {
    if (pace == FigurePace::Still || (takeTurns && number % 2 != turn_)) return void(now = old);
    const auto moved = [&](float pixels) { return Renderer::Current().Moved(now, old, pixels, view_, Screen::Size()); };
    now.isStill = moved(Little) < 0.5f && (old.isStill || pace != FigurePace::WhenSeen);  // a hand that turns her rests now and then
    const bool looksTheSame = now.isStill && old.isStill && now.surfaces == old.surfaces && now.lights == old.lights;
    if (looksTheSame && pace != FigurePace::EachFrame && moved(Unseen) == 0) now = old;
  });
}

bool ScreenPicture::TakeDown(const Ui& ui, const Viewport& view, FigurePace pace) {
  std::swap(now_, before_);
  now_.Clear();
  ui.Draw(now_);
  const bool takeTurns = pace == FigurePace::EveryOther && std::ranges::count_if(now_.Commands(), IsFigure) > 1;
  if (std::exchange(view_, view) != view) Lose();
  SlowDown(pace, takeTurns);
  const bool isNew = !now_.LooksLike(before_);
  hasWaited_ = pace == FigurePace::EveryOther && !takeTurns && isNew && isShown_ && !hasWaited_ && OnlyFiguresMove(now_, before_);
  if (hasWaited_) return std::swap(now_, before_), false;  // the next frame is compared with what the window shows
  if (isNew) timesDrawn_ = 0;
  if (timesDrawn_ == TimesUntilSharp) return false;
  ++timesDrawn_;
  return true;
}

// Letters that have changed the last time are drawn again, since they are sharp only now.
void ScreenPicture::Draw(Renderer& renderer, bool isPictureKept) {
  const Vec2 size = Screen::Size();
  const Rect whole{0, 0, size.x, size.y};
  const bool isPart = isPictureKept && isShown_;
  const Renderer::Difference changed = isPart ? renderer.Changed(now_, before_, view_, size) : Renderer::Difference{whole, whole};
  const Rect part = WithEdges(changed.area.Union(std::exchange(unsharp_, changed.unsharp)), size.x / float(view_.width));
  renderer.DrawWithin(part.Intersection(whole), view_, size);
  renderer.Clear(AroundThePicture);
  renderer.DrawAgain(now_, isPart ? now_.SameBeginning(before_) : 0, view_, size);
  renderer.DrawWithin(whole, view_, size);
  isShown_ = true;
}
