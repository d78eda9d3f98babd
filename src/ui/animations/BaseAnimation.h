#pragma once
#include "engine/scene/Component.h"

// A movement that a layout gives to a widget. It steps at the end of every frame until it is through.
class BaseAnimation : public Component {
 public:
  bool playOnEnable = false;
  float initialDelay = 0;    // in seconds, once for every play
  bool resetOnPlay = false;  // otherwise the old run goes on beside the new one
  struct Fields : FieldList<&BaseAnimation::playOnEnable, &BaseAnimation::initialDelay, &BaseAnimation::resetOnPlay> {};

  virtual void Play();
  virtual void Stop();
  virtual Routine Animate();
  float Timer() const { return timer; }  // how much of the run is over, up to 1

  void OnEnabled() override;
  void Furnish() {}  // it moves what is there and needs no parts

 protected:
  Routine WaitForDelay();

  float timer = 0, delayTimer = 0;

 private:
  Routines::Id running_ = 0;
};
