/*
 * Turns changes in the touches on its object into gesture messages. Follow compares the number of
 * fingers with the last one and picks OnDown, OnUp or OnMoved, while OnFrame counts the time and
 * tells of a long press. They share gesture_, which goes out with each message, and Grip sets the
 * point from which the next movement is measured.
 */
#include "core/extensions/FingerRecognizer.h"

#include <cmath>
#include <numbers>
#include <utility>

#include "engine/input/Input.h"
#include "engine/loop/Engine.h"

void FingerRecognizer::OnCreated() { Engine::Instance().Input().FingersChanged.Connect<&FingerRecognizer::Follow>(this); }

void FingerRecognizer::OnFrame() {
  if (count_ == 0) return;
  gesture_.ElapsedTime += Engine::Instance().Time.unscaledDelta;
  if (isStill_ && gesture_.ElapsedTime >= LongPressDuration) {
    // Cleared so that the long press is told once and the lifting isn't a tap.
    isStill_ = false;
    Tell("OnFingerLongPress");
  }
}

void FingerRecognizer::Follow() {
  if (!IsActiveAndEnabled()) return;
  const Touches touches = TouchesOn(Owner());
  const std::size_t before = std::exchange(count_, touches.size());
  if (count_ > before) OnDown(touches);
  else if (count_ < before) OnUp(touches);
  else if (count_ > 0) OnMoved(touches);
}

void FingerRecognizer::OnDown(const Touches& touches) {
  isStill_ = count_ == 1;
  if (isStill_) gesture_.ElapsedTime = 0;
  Grip(touches);
  gesture_.StartPosition = Average(touches, &Pointer::PressedAt);
  Tell("OnFingerDown");
}

void FingerRecognizer::OnUp(const Touches& left) {
  const bool isTap = isStill_ && left.empty();
  // Measured afresh, as the average jumps when a finger leaves. With none left, the last position
  // stays for the messages.
  if (!left.empty()) Grip(left);
  Tell("OnFingerUp");
  if (isTap) Tell("OnFingerTap");
}

// A finger is never quite still.
void FingerRecognizer::OnMoved(const Touches& touches) {
  const Vec2 position = gesture_.Position, between = between_;
  // Returning before Grip keeps the old position, so the first drag covers the whole way since the
  // finger came down.
  if (isStill_ && (touches[0]->At() - gesture_.StartPosition).Length() < Pointer::DragThreshold) return;
  isStill_ = false;
  Grip(touches);
  gesture_.Moved = gesture_.Position - position;
  if (count_ == 1 && gesture_.Moved != Vec2()) Tell("OnFingerDrag");
  if (count_ == 2 && between_ != between) PinchAndTwist(between);
}

void FingerRecognizer::PinchAndTwist(Vec2 before) {
  // Dot and cross product: from (1, 0) to (0, 1) along is 0 and across is 1, a turn of 90 degrees.
  const float along = before.x * between_.x + before.y * between_.y, across = before.x * between_.y - before.y * between_.x;
  gesture_.Spread = between_.Length() - before.Length();
  gesture_.Turned = std::atan2(across, along) * 180 / std::numbers::pi_v<float>;
  if (gesture_.Spread != 0) Tell("OnFingerPinch");
  if (gesture_.Turned != 0) Tell("OnFingerTwist");
}

// From here the next movement is counted.
void FingerRecognizer::Grip(const Touches& touches) {
  gesture_.Position = Average(touches, &Pointer::At);
  gesture_.Moved = {};
  gesture_.Spread = gesture_.Turned = 0;
  between_ = touches.size() > 1 ? touches[1]->At() - touches[0]->At() : Vec2();
}
