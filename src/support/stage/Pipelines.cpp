#include "avatar/design/SceneLighting.h"
#include "avatar/kivCharacter.h"
#include "support/StageView.h"

// One after the other; another action brings back how the game does it.
static const StageAction action("Render her in another way", [](StageView& stage) {
  using enum PipelineSwitcher::PipelineType;
  static auto last = None;
  last = last == LightWeight ? Custom : LightWeight;
  Object& pipeline = stage.Front->AddChild("pipeline");
  pipeline.SetActive(false);
  pipeline.Add<PipelineSwitcher>().AvatarRoot = &stage.Figure().Owner();
  pipeline.Add<RenderPipelineEnabler>().Pipeline = last;
  pipeline.SetActive(true);
  stage.Say(last == Custom ? "Soft edges, and less light from all around." : "Nothing shines through.");
});
