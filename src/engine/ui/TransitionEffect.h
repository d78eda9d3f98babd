#pragma once
#include "engine/loop/Tween.h"
#include "engine/ui/Graphic.h"

// Covers the whole screen while another one is put in its place. It catches the pointer while it can be seen.
class TransitionEffect : public Graphic {
 public:
  float Duration = 0.4f;  // of covering and of uncovering
  struct Fields : JoinedFields<Graphic::Fields, FieldList<&TransitionEffect::Duration>> {};

  void Show(bool restart = true);  // covers; from nothing when it restarts
  void Hide(bool restart = true);
  float Covered() const { return covered_; }

  void OnCreated() override { RaycastTarget = covered_ > 0; }
  void Draw(Painter& painter) const override;

 private:
  void MoveTo(float covered);
  float covered_ = 0;
  Tween movement_;
};
