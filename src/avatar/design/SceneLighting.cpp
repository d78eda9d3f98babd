#include "avatar/design/SceneLighting.h"

#include "avatar/components/MaterialComponent.h"
#include "avatar/import/OzuAssetImporter.h"
#include "avatar/import/OzuLoader.h"
#include "engine/graphics/Figures.h"
#include "engine/loop/Engine.h"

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

std::array<PipelineSwitcher::Shaders, 3> PipelineSwitcher::HouseShaders() {
  const Shader *skin = Shader::Find("Diffuse"), *cut = Shader::Find("Transparent/Cutout/Diffuse TwoSided"),
               *blended = Shader::Find("Transparent/Diffuse TwoSided"), *eye = Shader::Find("Pellida/Surface/Eye Masked");
  return {{{nullptr, cut, skin, skin, eye, blended, cut}, {nullptr, cut, skin, skin, eye, cut, cut},
           {nullptr, blended, skin, skin, eye, blended, blended}}};
}

void PipelineSwitcher::UpdatePipeline(PipelineType type) {
  if (type == PipelineType::Undefined || type == type_) return;
  type_ = type;
  const Shaders& shaders = PipelineShaders[std::size_t(type)];
  const auto shaderOf = [&](OZUMaterialType kind) { return shaders[std::size_t(kind)]; };
  using enum OZUMaterialType;
  using Loader = OzuLoader;
  for (const auto& [name, kind] :
       {std::pair(&Loader::DefaultEyeShader, OZU_EyeMaterial), {&Loader::DefaultEyeLashShader, OZU_EyeLashMaterial},
        {&Loader::DefaultFaceShader, OZU_SkinMaterial}, {&Loader::DefaultHairShader, OZU_HairMaterial},
        {&Loader::DefaultLowerLimbsShader, OZU_SkinMaterial}, {&Loader::DefaultUpperLimbsShader, OZU_SkinMaterial},
        {&Loader::DefaultSkinShader, OZU_SkinMaterial}, {&Loader::DefaultShader, OZU_DefaultMaterial}})
    if (shaderOf(kind)) *name = shaderOf(kind)->name;
  if (type == PipelineType::None) Tovani::Ozu::OzuAssetImporter::DefaultAlphaCutOffB = 0.25f;
  if (type == PipelineType::Custom) Tovani::Ozu::OzuAssetImporter::DefaultAlphaCutOffB = 0;
  Engine::Instance().Figures().AmbientIntensity = type == PipelineType::None ? 1 : 0.6f;
  if (!AvatarRoot) return;
  for (const auto& component : AvatarRoot->GetAllInChildren<MaterialComponent>(false)) {
    before_.try_emplace(component->Material, component->Material->Shader);
    if (const Shader* shader = shaderOf(component->OzuMaterialType)) component->Material->Shader = shader;
  }
}

void PipelineSwitcher::OnDestroyed() {
  if (type_ != PipelineType::Undefined) UpdatePipeline(PipelineType::None);
  for (const auto& [material, shader] : before_) material->Shader = shader;
}

void RenderPipelineEnabler::OnEnabled() {
  if (const auto switcher = Get<PipelineSwitcher>())
    switcher->UpdatePipeline(EnablePipeline ? Pipeline : PipelineSwitcher::PipelineType::None);
}
