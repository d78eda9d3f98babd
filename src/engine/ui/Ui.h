#pragma once
#include <vector>

#include "base/Signal.h"
#include "engine/data/Math.h"
#include "engine/ui/Layout.h"

class Canvas;
class Engine;
class Graphic;
class Painter;

// All canvases of the running engine: which lies above which, and what is under a finger.
class Ui {
 public:
  explicit Ui(Engine& engine);

  std::vector<const Canvas*> Canvases() const;  // those that no other one holds, from back to front
  void Draw(Painter& painter) const;            // all of them
  Ref<Graphic> GraphicAt(Vec2 screen) const;    // the topmost that catches the pointer there
  ::Layout& Layout() { return layout_; }

 private:
  friend Canvas;
  void Add(Canvas& canvas) { canvases_.push_back(&canvas); }
  void Remove(Canvas& canvas) { std::erase(canvases_, &canvas); }
  std::vector<const Canvas*> SheetsOf(const Canvas& root) const;  // itself and those lifted within it, from back to front
  void LayOut();

  std::vector<Canvas*> canvases_;
  ::Layout layout_;
  Vec2 screen_;
  Connection onLayout_;
};
