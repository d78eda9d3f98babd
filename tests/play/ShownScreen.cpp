#include "tests/play/ShownScreen.h"

void ShownScreen::Follow(const Ui& ui) {
  if (picture_.TakeDown(ui, View, FigurePace::EveryOther)) picture_.Draw(renderer_, true);
}

bool ShownScreen::IsWhole(const Ui& ui) {
  while (picture_.TakeDown(ui, View)) picture_.Draw(renderer_, true);
  const Picture shown = target_.Read();
  const RenderTarget empty(View.width, View.height);
  ScreenPicture whole;
  while (whole.TakeDown(ui, View)) whole.Draw(renderer_, false);
  return shown.pixels == empty.Read().pixels;
}
