#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/LayoutNotes.h"
#include "engine/ui/Axis.h"

class Object;

// Places or sizes widgets by rules: the groups and the fitters. Widths are settled before heights, so that texts know how
// wide they are when they are asked how high.
class LayoutController : public Component {
 public:
  using IsWidget = void;
  virtual void Resize(Axis) {}   // itself
  virtual void Arrange(Axis) {}  // its children
  virtual void NoteSettings(LayoutNotes& notes) const = 0;  // its own part of what Resize and Arrange depend on
  void RebuildNow();             // with all that lies below it

  void OnEnabled() override { Restart(); }

 private:
  friend class Layout;
  static void TakeDown(const Object& object, LayoutNotes& notes);  // all that its layout depends on
  void Restart() { round_ = ++lastRound_; }  // the next frame lays it out, whether or not anything seems to have changed

  inline static int lastRound_ = 0;
  int round_ = 0;
  LayoutNotes settled_;  // all that lies below it, in a state that needs no layout; for the topmost one only
};

// Lays out, once a frame, those parts of the scene in which something has changed. What counts is taken down and compared,
// so whoever changes a widget need not tell. Groups write only where a place has changed: movements by code are left alone.
class Layout {
 public:
  void Run(const Object& top);
  static void Rebuild(const Object& top);  // at once, inactive parts too
  static int Pass() { return pass_; }      // 0 except while children are arranged, which leaves all wishes as they are

 private:
  using Controllers = std::vector<LayoutController*>;
  void RunPart(const Object& top, LayoutController& topmost);
  static void TakeDown(const Object& top, LayoutNotes& notes);
  static void Run(const Controllers& parentsFirst);

  inline static int pass_ = 0, lastPass_ = 0;
  LayoutNotes before_, after_;
  Controllers controllers_;
};
