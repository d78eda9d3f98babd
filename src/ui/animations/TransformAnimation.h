#pragma once
#include <functional>
#include <string>
#include <vector>

#include "ui/animations/Vector3Animation.h"

struct TransformProperties {
  float duration = 0.3f;
  Vector3Properties position, rotation, scale;  // turns are in degrees
  struct Fields : FieldList<&TransformProperties::duration, &TransformProperties::position, &TransformProperties::rotation,
                            &TransformProperties::scale> {};
};

struct TransformPropertiesName {
  std::string name;
  TransformProperties properties;
  struct Fields : FieldList<&TransformPropertiesName::name, &TransformPropertiesName::properties> {};
};

// Moves, turns and scales an object at once. Playing it again starts a second run beside the first.
class TransformAnimation : public TimedAnimation {
 public:
  TransformProperties properties;
  Ref<Object> target;
  std::function<void()> OnAnimationEnd;  // called once, then forgotten
  struct Fields : JoinedFields<TimedAnimation::Fields, FieldList<&TransformAnimation::properties, &TransformAnimation::target>> {};

  void Play() override;

 private:
  void Show(const Moment& moment) override;
  void Begin() override {}
  void Finish() override;
  float Length() const override { return properties.duration; }
};

// Several such movements of one object, by name.
class TransformAnimationGroup : public Component {
 public:
  Ref<Object> target;
  std::vector<TransformPropertiesName> TransformProperties;
  struct Fields : FieldList<&TransformAnimationGroup::target, &TransformAnimationGroup::TransformProperties> {};

  void Play(const std::string& name, std::function<void()> onAnimationEnd);  // an unknown name does nothing

  void Furnish() {}
};
