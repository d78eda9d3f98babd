#include "avatar/kivCharacter.h"
#include "core/extensions/MeshExtensions.h"
#include "support/StageView.h"

// A piece may be worn by others, too: hers becomes a copy, until she is dressed anew.
static const StageAction action("Crumple her clothes", [](StageView& stage) {
  constexpr float Deepest = 0.01f;
  for (const auto& worn : stage.Figure().CharacterComponent->Assets)
    for (const auto& part : worn->SkinnedMeshRenderers) {
      if (!part || !part->MeshAtRest()) continue;
      part->SharedMesh = part->SharedMesh->Copy();
      MeshExtensions::Deform(*part->SharedMesh, Deepest);
    }
  stage.Say("She needs an iron.");
});
