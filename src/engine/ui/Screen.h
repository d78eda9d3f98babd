#pragma once
#include "engine/data/Math.h"

// The area that the game draws on, in pixels. Without a window it is the reference screen.
class Screen {
 public:
  static constexpr Vec2 Reference{1080, 2340};

  static Vec2 Size() { return size_; }
  static void SetSize(Vec2 pixels) { size_ = pixels; }
  static float Aspect() { return size_.x / size_.y; }

  // Free of notches and round corners: the anchors of a rectangle that stays within it, as fractions of the screen.
  static Rect SafeArea() { return safeArea_; }
  static void SetSafeArea(const Rect& fractions) { safeArea_ = fractions; }

 private:
  inline static Vec2 size_ = Reference;
  inline static Rect safeArea_{0, 0, 1, 1};
};
