#include "avatar/design/SceneLighting.h"

#include "avatar/components/MaterialComponent.h"
#include "avatar/import/OzuAssetImporter.h"
#include "avatar/import/OzuLoader.h"

using Tovani::Ozu::MaterialComponent;
using Tovani::Ozu::OzuLoader;
using Tovani::Ozu::OZUMaterialType;

void IntensityMultiplier::OnStart() {
  if (!LightGroup) return;
  for (const auto& light : LightGroup->GetAllInChildren<Light>(false)) lights_.emplace_back(light, light->Intensity);
}

void IntensityMultiplier::SetMultiplier() {
  for (const auto& [light, intensity] : lights_)
    if (light) light->Intensity = intensity * Multiplier;
}

void LightHarnessTweaker::Validate() {
  for (const auto& light : Owner().GetAllInChildren<Light>(false))
    if (light->Kind == Light::Type::Spot) light->Intensity = SpotIntensity, light->SpotAngle = SpotAngle;
}

void PipelineSwitcher::UpdatePipeline(PipelineType type) {
  if (type == PipelineType::Undefined || type == type_) return;
  type_ = type;
  const Shaders& shaders = PipelineShaders[std::size_t(type)];
  const auto shaderOf = [&](OZUMaterialType kind) { return shaders[std::size_t(kind)]; };
  using enum OZUMaterialType;
  for (const auto& [name, kind] : {std::pair(&OzuLoader::DefaultEyeShader, OZU_EyeMaterial), {&OzuLoader::DefaultEyeLashShader, OZU_EyeLashMaterial},
                                   {&OzuLoader::DefaultFaceShader, OZU_SkinMaterial}, {&OzuLoader::DefaultHairShader, OZU_HairMaterial},
                                   {&OzuLoader::DefaultLowerLimbsShader, OZU_SkinMaterial}, {&OzuLoader::DefaultUpperLimbsShader, OZU_SkinMaterial},
                                   {&OzuLoader::DefaultSkinShader, OZU_SkinMaterial}, {&OzuLoader::DefaultShader, OZU_DefaultMaterial}})
    if (shaderOf(kind)) *name = shaderOf(kind)->name;
  if (type == PipelineType::None) Tovani::Ozu::OzuAssetImporter::DefaultAlphaCutOffB = 0.25f;
  if (type == PipelineType::Custom) Tovani::Ozu::OzuAssetImporter::DefaultAlphaCutOffB = 0;
  if (!AvatarRoot) return;
  for (const auto& component : AvatarRoot->GetAllInChildren<MaterialComponent>(false))
    if (const Shader* shader = shaderOf(component->OzuMaterialType)) component->Material->Shader = shader;
}
