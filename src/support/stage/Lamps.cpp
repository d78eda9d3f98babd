#include "avatar/CharacterManager.h"
#include "avatar/design/SceneLighting.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "support/StageView.h"

// From above before her, with little light from elsewhere.
static const StageAction action("Light her with a lamp", [](StageView& stage) {
  const Bounds her = SceneObjectExtensions::GetBounds(stage.Figure().Owner());
  const Object& camera = CharacterManager::Instance()->OrthographicCameraSetup->Camera->Owner();
  const float size = her.Size().y;
  Object &lamps = stage.Front->AddChild("lamps"), &spot = lamps.AddChild("spot");
  spot.SetPosition(her.Center() + camera.Up() * size - camera.Forward() * size);
  spot.SetRotation(Quaternion::Looking(her.Center() + camera.Up() * (size * 0.3f) - spot.Position()));
  spot.Add<Light>();
  Light& around = lamps.AddChild("around").Add<Light>();
  around.Kind = Light::Type::Point, around.Intensity = 0.3f;
  auto& harness = lamps.Add<LightHarnessTweaker>();
  harness.SpotIntensity = 1.4f, harness.SpotAngle = 40;
  harness.Validate();
  auto& dimmer = lamps.Add<IntensityMultiplier>();
  dimmer.LightGroup = &lamps;
  stage.Measure(0.5f, [dimmer = Ref(&dimmer)](float part) {
    dimmer->Multiplier = 2 * part;
    dimmer->SetMultiplier();
  });
  stage.Say("The slider dims it.");
});
