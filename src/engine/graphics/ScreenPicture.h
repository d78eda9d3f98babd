#pragma once
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderer.h"

class Ui;

// What a window shows, so that a frame which looks like the one before needn't be drawn. Compares what would be drawn:
// nobody has to tell that something has changed.
class ScreenPicture {
 public:
  bool TakeDown(const Ui& ui, const Viewport& view);  // false when the window shows that already
  const Painter& List() const { return now_; }        // of what was taken down
  void Lose() { timesDrawn_ = 0; }                    // the window doesn't show it any more

 private:
  Painter now_, before_;
  Viewport view_;
  int timesDrawn_ = 0;
};
