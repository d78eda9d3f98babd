#pragma once
#include "engine/data/Curve.h"
#include "engine/scene/Object.h"
#include "ui/animations/BaseAnimation.h"

// Takes an object from one to another, both of which may move meanwhile. Something else says how far it has come.
class CopyTransformControlledAnimation : public BaseAnimation {
 public:
  Ref<Object> target, startTransform, endTransform;
  Curve bounceCurve = Curve::EaseInOut();
  float t = 0;  // 0 is at the start, above 1 it is over
  struct Fields : JoinedFields<BaseAnimation::Fields, FieldList<&CopyTransformControlledAnimation::target,
                                                                &CopyTransformControlledAnimation::startTransform,
                                                                &CopyTransformControlledAnimation::endTransform,
                                                                &CopyTransformControlledAnimation::bounceCurve,
                                                                &CopyTransformControlledAnimation::t>> {};

  Routine Animate() override;

 protected:
  void Place() const;
  void Follow(const Object& other) const;  // to its place and direction
};

// The same by itself, in real time.
class CopyTransformAnimation : public CopyTransformControlledAnimation {
 public:
  float duration = 0.3f;  // in seconds
  struct Fields : JoinedFields<CopyTransformControlledAnimation::Fields, FieldList<&CopyTransformAnimation::duration>> {};

  Routine Animate() override;
};
