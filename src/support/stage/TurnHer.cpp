#include "avatar/kivCharacter.h"
#include "support/StageView.h"

namespace {

// Turns its object, a little in each frame.
class rotateModel : public Component {
 public:
  void OnFrame() override { Owner().SetLocalRotation(Owner().LocalRotation() * Quaternion::FromAngles({0, 0.1f, 0})); }
};

}  // namespace

static const StageAction action("Turn her slowly", [](StageView& stage) {
  Object& figure = stage.Figure().Owner();
  if (const auto turning = figure.Get<rotateModel>()) return figure.Remove(*turning);
  stage.OnViewClosed += [turning = Ref(&figure.Add<rotateModel>())](auto&) {
    if (turning) turning->Owner().Remove(*turning);
  };
});
