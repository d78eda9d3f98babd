#pragma once
#include <variant>
#include <vector>

#include "base/Signal.h"
#include "engine/data/Math.h"
#include "engine/ui/Layout.h"

class Camera;
class Canvas;
class Engine;
class Graphic;
class Object;
class Painter;

// All canvases and cameras of the running engine: which lies above which, and what is under a finger.
class Ui {
 public:
  explicit Ui(Engine& engine);

  void Draw(Painter& painter) const;          // the whole screen
  Ref<Graphic> GraphicAt(Vec2 screen) const;  // the topmost that catches the pointer there
  std::vector<const Canvas*> CanvasesOf(const Camera* camera) const;  // from back to front; null: those that lie on the screen itself

 private:
  friend Canvas;
  friend Camera;
  void Add(Canvas& canvas) { canvases_.push_back(&canvas); }
  void Add(Camera& camera) { cameras_.push_back(&camera); }
  void Remove(Canvas& canvas) { std::erase(canvases_, &canvas); }
  void Remove(Camera& camera) { std::erase(cameras_, &camera); }
  using Layer = std::variant<const Canvas*, const Camera*>;
  std::vector<Layer> Layers() const;  // from back to front, with the canvases that no camera sees
  std::vector<const Canvas*> SheetsOf(const Canvas& root) const;  // itself and those lifted within it, from back to front
  void LayOut(const Object& scene);

  std::vector<Canvas*> canvases_;
  std::vector<Camera*> cameras_;
  ::Layout layout_;
  Vec2 screen_;
  Connection onLayout_;
};
