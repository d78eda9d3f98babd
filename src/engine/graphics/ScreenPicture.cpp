#include "engine/graphics/ScreenPicture.h"

#include "engine/ui/Ui.h"

namespace {

constexpr int TimesUntilSharp = 2;  // the renderer sets letters onto whole pixels once they stand still

}  // namespace

bool ScreenPicture::TakeDown(const Ui& ui, const Viewport& view) {
  std::swap(now_, before_);
  now_.Clear();
  ui.Draw(now_);
  if (std::exchange(view_, view) != view || !now_.LooksLike(before_)) timesDrawn_ = 0;
  if (timesDrawn_ == TimesUntilSharp) return false;
  ++timesDrawn_;
  return true;
}
