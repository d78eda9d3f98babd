#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Axis.h"

class Object;

// Places or sizes widgets by rules: the groups and the fitters. Widths are settled before heights, so that texts know how
// wide they are when they are asked how high.
class LayoutController : public Component {
 public:
  using IsWidget = void;
  virtual void Resize(Axis) {}   // itself
  virtual void Arrange(Axis) {}  // its children
  void RebuildNow();             // with all that lies below it

  void OnEnabled() override;
  void OnDisabled() override;
};

// Runs all enabled controllers once a frame. They write only where something has changed since the last time, so
// that movements by code are left alone.
class Layout {
 public:
  void Run();
  static void Rebuild(const Object& top);
  static int Pass() { return pass_; }  // 0 except while children are arranged, which leaves all wishes as they are

 private:
  friend class LayoutController;
  static void Run(const std::vector<LayoutController*>& parentsFirst);

  inline static int pass_ = 0, lastPass_ = 0;
  std::vector<LayoutController*> controllers_;
};
