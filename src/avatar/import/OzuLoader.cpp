#include "avatar/import/OzuLoader.h"

#include <set>

#include "avatar/import/OzuAssetImporter.h"
#include "engine/graphics/Renderer.h"
#include "engine/loop/Steps.h"
#include "engine/loop/TaskPool.h"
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

struct Reading {
  explicit Reading(const OzuBundle& wanted) : bundle(wanted) {}
  OzuBundle bundle;
  std::atomic<bool> isOver = false;
};

void Read(OzuBundle& bundle) {
  const auto stream = ResourcesManager::GetStream(bundle.FilePath);
  if (!stream) return;
  bundle.AssetId = OzuBundle::GetAssetIdFromPath(bundle.FilePath);
  bundle.ParseDataInPlaceFileStream(*stream);
  bundle.Loaded = true;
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

// Those that the driver remembers take a millisecond, others a frame each.
Routine OzuLoader::PrewarmShader_Enumerator() {
  std::vector<std::function<void()>> steps;
  for (int kind = 0; kind < Renderer::KindsOfPictures; ++kind) steps.push_back([kind] { Renderer::Current().PreparePictures(kind); });
  for (const std::string& name : DefaultShaders())
    for (int kind = 0; kind < Renderer::KindsOfSurfaces; ++kind) steps.push_back([name, kind] { Prewarm(name, kind); });
  return TakeSteps(std::move(steps), std::chrono::milliseconds(5));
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

bool OzuLoader::Preload() {
  if (!Bundle.Loaded) Read(Bundle);
  return Bundle.Loaded;
}

bool OzuLoader::Load() {
  if (!Preload()) return false;
  if (std::exchange(isImported_, true)) return true;
  OzuAssetImporter importer;
  importer.Import(Bundle);
  OzuComponent = importer.OzuComponent;
  return true;
}

Routine OzuLoader::LoadRoutine() {
  if (!Bundle.Loaded) {
    const auto reading = std::make_shared<Reading>(Bundle);
    TaskPool::Shared().Run([reading] {
      Safely("reading a package", [&] { Read(reading->bundle); });
      reading->isOver = true;
    });
    co_await Until(reading->isOver);
    Bundle = reading->bundle;
  }
  if (!Bundle.Loaded || std::exchange(isImported_, true)) co_return;
  OzuAssetImporter importer;
  const ImportOptions options;
  co_await importer.ImportRoutine(Bundle, options);
  OzuComponent = importer.OzuComponent;
}

void OzuLoader::CloneFrom(const OzuLoader& source) {
  Bundle = source.Bundle;
  Bundle.MaterialCustomizer = nullptr;  // whoever wears both would take it off with either
  Bundle.TextureDatas.clear();
  Bundle.DecompressedTextures = std::make_shared<DecodedTextures>(*source.Bundle.DecompressedTextures);
}

void OzuLoader::ImportDecompressedTextures(const OzuLoader& other) {
  for (const auto& [name, decoder] : *other.Bundle.DecompressedTextures) Bundle.DecompressedTextures->Set(name, decoder);
}

}  // namespace Tovani::Ozu
