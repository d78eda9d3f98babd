#include "avatar/import/OzuLoader.h"

#include <set>

#include "avatar/import/OzuAssetImporter.h"
#include "engine/graphics/Renderer.h"
#include "formats/ozu/AssetTypes.h"
#include "shell/ResourcesManager.h"

namespace Tovani::Ozu {

namespace {

std::set<std::string> DefaultShaders() {
  using Loader = OzuLoader;
  return {Loader::DefaultFaceShader,       Loader::DefaultEyeShader,  Loader::DefaultEyeLashShader, Loader::DefaultUpperLimbsShader,
          Loader::DefaultLowerLimbsShader, Loader::DefaultSkinShader, Loader::DefaultShader};
}

void Prewarm(const std::string& name, int kind) {
  if (const Shader* shader = OzuLoader::GetOrCreateShader(name)) Renderer::Current().Prepare(*shader, kind);
}

}  // namespace

void OzuLoader::InitDefaultShadersLit() {
  DefaultShader = "Pellida/Surface/Transparent/Cutout/Diffuse ThreePass";
  DefaultHairShader = "Vazorez/Hair Shader";
  DefaultFaceShader = "Pellida/Surface/Face";
  DefaultUpperLimbsShader = DefaultLowerLimbsShader = DefaultSkinShader = "Pellida/Surface/Skin";
  DefaultEyeShader = "Pellida/Surface/Eye";
  DefaultEyeLashShader = "Pellida/Surface/EyeLash";
}

void OzuLoader::PrewarmDefaultShaders() {
  for (const std::string& name : DefaultShaders())
    for (int kind = 0; kind < Renderer::KindsOfSurfaces; ++kind) Prewarm(name, kind);
}

Routine OzuLoader::PrewarmShader_Enumerator() {
  for (const std::string& name : DefaultShaders())
    for (int kind = 0; kind < Renderer::KindsOfSurfaces; ++kind) {
      Prewarm(name, kind);
      co_await EndOfFrame();
    }
}

OzuLoader::OzuLoader(const std::string& type, const MapIgnoringCase<float>& properties) : Bundle(type) {
  const auto part = [&](const char* name) {
    const float* value = properties.Find(name);
    return value ? *value : 0;
  };
  if (type == JsonType::FaceShape) {
    FaceShape = properties;
  } else {
    Bundle.MaterialCustomizer = std::make_shared<MaterialCustomizer>();
    Bundle.MaterialCustomizer->AddColor(type, part("r"), part("g"), part("b"), 1);
  }
  Bundle.Loaded = true;
}

OzuLoader::~OzuLoader() {
  if (OzuComponent) OzuComponent->Owner().DestroyLater();
}

bool OzuLoader::Load() {
  if (Bundle.Loaded) return true;
  const auto stream = ResourcesManager::GetStream(Bundle.FilePath);
  if (!stream) return false;
  Bundle.Preload(*stream);
  OzuAssetImporter importer;
  importer.Import(Bundle);
  OzuComponent = importer.OzuComponent;
  return true;
}

}  // namespace Tovani::Ozu
