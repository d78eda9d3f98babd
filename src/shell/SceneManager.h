#pragma once
#include "base/Log.h"
#include "base/Format.h"
#include "engine/scene/Object.h"

// What the scene has one of. The first to be created becomes the instance; a later one destroys its own object.
template <class Manager, class Base = Component>
class SceneManager : public Base {
 public:
  static Ref<Manager> Instance() { return instance_; }

 protected:
  // Called first in the creation step; false means that this one is superfluous and gone.
  bool BecomeInstance() {
    if (instance_ && instance_.Get() != this) {
      LogError(Format("Another instance of {0} is already exist! Destroying self...", NameOfType<Manager>()));
      this->Owner().Destroy();
      return false;
    }
    instance_ = static_cast<Manager*>(this);
    return true;
  }

 private:
  inline static Ref<Manager> instance_;
};
