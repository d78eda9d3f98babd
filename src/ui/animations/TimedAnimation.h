#pragma once
#include <optional>

#include "engine/data/Curve.h"
#include "ui/animations/BaseAnimation.h"

// Takes something from a start to an end value along a curve, once or over and over.
class TimedAnimation : public BaseAnimation {
 public:
  float duration = 0.3f;  // in seconds
  bool loop = false;      // for as long as this component is enabled
  struct Fields : JoinedFields<BaseAnimation::Fields, FieldList<&TimedAnimation::duration, &TimedAnimation::loop>> {};

  Routine Animate() override;

 protected:
  // Where a run stands. At both ends the values are the start and the end themselves, whatever the curve says there.
  class Moment {
   public:
    static Moment Start() { return {0, 0}; }
    static Moment End() { return {1, 1}; }
    static Moment At(float time) { return {time, {}}; }
    float On(const Curve& curve) const { return fixed_ ? *fixed_ : curve.At(time_); }

   private:
    Moment(float time, std::optional<float> fixed) : time_(time), fixed_(fixed) {}
    float time_;
    std::optional<float> fixed_;
  };

  virtual void Show(const Moment& moment) = 0;
  virtual void Begin() { Show(Moment::Start()); }
  virtual void End() { Show(Moment::End()); }
  virtual void Finish() {}  // no further round follows
  virtual float Length() const { return duration; }

  Routine OneRound();
  Routine Rounds();
};
