#include "avatar/kivCharacter.h"
#include "support/StageView.h"

// A copy of all that she is made of, as she stands at this moment, as small as a doll.
static const StageAction action("Her double", [](StageView& stage) {
  constexpr Vec3 Before{0.17f, 0, 0.5f};
  Object& figure = stage.Figure().Owner();
  if (Object* known = figure.FindChild("Double")) return known->Destroy();
  Object& copy = stage.Figure().CharacterComponent->Body()->Owner().CopyTo(figure);
  copy.SetName("Double");
  copy.SetLocalPosition(Before);
  copy.SetLocalScale({0.4f, 0.4f, 0.4f});
  copy.SetLocalAngles({0, 180, 0});
  stage.OnViewClosed += [shown = Ref(&copy)](auto&) {
    if (shown) shown->Destroy();
  };
});
