#pragma once
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderer.h"

class Ui;

// How often figures are drawn that move by themselves: in each frame, or as soon as one can see that they have moved, for which half
// the frames will do while nobody touches them, and two take turns. Below a veil they stand.
enum class FigurePace { EachFrame, WhenSeen, EveryOther, Still };

// What a window shows, so that a frame which looks like the one before needn't be drawn, and of another one only what has
// changed. Compares what would be drawn: nobody has to tell that something has changed.
class ScreenPicture {
 public:
  // False when the window shows that already, and in a frame that figures miss.
  bool TakeDown(const Ui& ui, const Viewport& view, FigurePace pace = FigurePace::EachFrame);
  // What was taken down. A window that keeps its picture gets only what is new.
  void Draw(Renderer& renderer, bool isPictureKept);
  const Painter& List() const { return now_; }
  void Lose() { timesDrawn_ = 0, isShown_ = false; }  // the window doesn't show it any more

 private:
  void SlowDown(FigurePace pace, bool takeTurns);

  Painter now_, before_;
  Viewport view_;
  int timesDrawn_ = 0;
  bool hasWaited_ = false;
  bool isShown_ = false;  // the window has all of the picture before
  Rect unsharp_;          // where letters may come to rest with the next one
  int turn_ = 0;          // of the first or the second of two figures
};
