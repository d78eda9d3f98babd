#pragma once
#include <vector>

#include "engine/scene/Component.h"

// Knows which components take part in the frame, in the order of their creation, and runs their steps.
class Steps {
 public:
  void Create(Component& component);   // the creation step, if it hasn't run
  void Switch(Component& component);   // the enabled or disabled step, when that changed
  void Destroy(Component& component);  // the last steps

  void RunStarts();  // of all that wait, also of those that come meanwhile
  void RunFrame() { Run(frame_, &Component::OnFrame, "a frame step"); }
  void RunLateFrame() { Run(late_, &Component::OnLateFrame, "a late step"); }
  void Forget();  // drops the destroyed ones; before their memory goes

 private:
  void Run(const std::vector<Component*>& components, void (Component::*step)(), std::string_view what);
  void RunStart(Component& component);

  std::vector<Component*> frame_, late_, starting_;
};
