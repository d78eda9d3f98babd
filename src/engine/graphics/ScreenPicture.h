#pragma once
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderer.h"

class Ui;

// What a window shows, so that a frame which looks like the one before needn't be drawn, and of another one only what has
// changed. Compares what would be drawn: nobody has to tell that something has changed.
class ScreenPicture {
 public:
  // False when the window shows that already, and in every other frame in which only figures move and may do so at half the rate.
  bool TakeDown(const Ui& ui, const Viewport& view, bool mayFiguresWait = false);
  // What was taken down. A window that keeps its picture gets only what is new.
  void Draw(Renderer& renderer, bool isPictureKept);
  const Painter& List() const { return now_; }
  void Lose() { timesDrawn_ = 0, isShown_ = false; }  // the window doesn't show it any more

 private:
  Painter now_, before_;
  Viewport view_;
  int timesDrawn_ = 0;
  bool hasWaited_ = false;
  bool isShown_ = false;  // the window has all of the picture before
  Rect changed_;          // with that picture
};
