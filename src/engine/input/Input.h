#pragma once
#include <map>
#include <set>
#include <string>
#include <string_view>

#include "base/Signal.h"
#include "engine/input/Keys.h"
#include "engine/input/Pointer.h"

class Engine;
class InputField;

// What the player does with fingers, mouse and keyboard. The window feeds it before each frame; tests do so themselves.
class Input {
 public:
  explicit Input(Engine& engine);

  // The screen: pixels, y up. Finger 0 is the mouse or the first finger.
  void Press(Vec2 at, int finger = 0);
  void Move(Vec2 at, int finger = 0);
  void Release(Vec2 at, int finger = 0);
  void Turn(Vec2 wheel, Vec2 at);
  const std::map<int, Pointer>& Fingers() const { return fingers_; }  // those that are down
  Signal<> FingersChanged;                                            // one came down, moved or went up, or a wheel turned
  static constexpr double DoubleTapSeconds = 0.3;                     // at most, between its two taps

  // Keys. Shortcuts ask WentDown and WasReleased, which are false while the player writes into a field.
  void KeyDown(Key key);
  void KeyUp(Key key);
  void Type(std::string_view text);
  bool WentDown(Key key) const { return !IsWriting() && wentDown_.contains(key); }
  bool WasReleased(Key key) const { return !IsWriting() && released_.contains(key); }
  bool IsDown(Key key) const { return down_.contains(key); }

  bool IsWriting() const;
  Ref<InputField> Focused() const { return focused_; }
  void SetFocus(Ref<InputField> field);

  // The row of a list shows another entry now: the second of two quick taps on it was meant for the one before.
  void ForgetTapIn(const Object& row);

 private:
  struct Tap {
    Vec2 at;
    double time = -1;
    Ref<ClickHandler> widget;
  };
  bool IsForWhatWasThere(Vec2 at) const;
  void EndFrame();

  std::map<int, Pointer> fingers_;
  Tap lastTap_;
  std::set<Key> down_, wentDown_, released_;
  Ref<InputField> focused_;
  Connection onFrameEnd_;
};
